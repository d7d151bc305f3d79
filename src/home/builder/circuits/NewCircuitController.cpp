#include "NewCircuitController.h"

#include "engine/scene/SceneObject.h"
#include "home/builder/building/BuilderController.h"

namespace game {

namespace {

using Links = NewCircuitController::Links;

bool Has(const Links& links, const BuilderElement* element) { return std::ranges::count(links, element) > 0; }

bool Has(const std::shared_ptr<Circuit>& circuit, const BuilderElement* element) {
    return element && std::ranges::count(circuit->builderElementsInCircuit, element, &Ref<BuilderElement>::Get) > 0;
}

void AddOnce(Links& links, const Links& more) {
    for (auto* link : more)
        if (!Has(links, link)) links.push_back(link);
}

Links NeighboursOf(BuilderElement3D& element, Links all) {
    std::erase_if(
        all, [&](auto* other) { return other == &element || !NewCircuitController::AreAdjacents(element, *other); });
    return all;
}

// The indices of those groups that contain any of the given elements, in the order of these elements.
std::vector<std::size_t> GroupsHolding(const auto& groups, const Links& elements) {
    std::vector<std::size_t> found;
    for (auto* element : elements)
        for (std::size_t i = 0; i < groups.size(); ++i)
            if (Has(groups[i], element) && std::ranges::count(found, i) == 0) found.push_back(i);
    return found;
}

// The groups of links that hang together. The order within a group decides which end of a circuit is its entrance.
std::vector<Links> GroupsOf(const Links& all) {
    std::vector<Links> groups;
    for (auto* element : all) {
        auto neighbours = NeighboursOf(*element, all);
        if (neighbours.empty()) continue;
        auto found = GroupsHolding(groups, neighbours);
        std::ranges::sort(found);
        if (found.size() > 1) {
            AddOnce(groups[found[0]], groups[found[1]]);
            groups.erase(groups.begin() + static_cast<std::ptrdiff_t>(found[1]));
        }
        auto& group = found.empty() ? groups.emplace_back() : groups[found[0]];
        AddOnce(group, neighbours);
        AddOnce(group, {element});
    }
    return groups;
}

// The way from one loose end of the group to the other, through no element twice. Empty if there is no such way, or the
// group hasn't exactly two loose ends.
Links WayThrough(Links group, const Links& all) {
    auto& ends = group;
    std::erase_if(ends, [&](auto* element) { return NeighboursOf(*element, all).size() != 1; });
    if (ends.size() != 2) return {};

    Links way{ends.front()};
    while (way.back() != ends.back()) {
        auto neighbours = NeighboursOf(*way.back(), all);
        auto next = std::ranges::find_if(neighbours, [&](auto* other) { return !Has(way, other); });
        if (next == neighbours.end()) return {};
        way.push_back(*next);
    }
    return way;
}

}    // namespace

void NewCircuitController::OnCreate() { builderController = &Host().Need<BuilderController>(); }

Links NewCircuitController::PlacedLinks() const {
    Links links;
    for (auto& element : builderController->BuilderElementInGridSet())
        if (element->canBePartOfCircuit)
            if (auto* link = dynamic_cast<BuilderElement3D*>(element.Get())) links.push_back(link);
    return links;
}

void NewCircuitController::SearchCircuits() {
    builderController->FinishTurn();
    circuitList.clear();
    elementsInCircuit.clear();
    auto all = PlacedLinks();
    for (auto& group : GroupsOf(all)) {
        auto way = WayThrough(group, all);
        if (way.empty()) continue;
        auto enter = GetEntryPointPosition(*way.front()), exit = GetEntryPointPosition(*way.back());
        circuitList.push_back(std::make_shared<Circuit>(Circuit{.enter = way.front(),
                                                                .exit = way.back(),
                                                                .enterPosInfo = enter.side,
                                                                .exitPosInfo = exit.side,
                                                                .enterPosition = enter.position,
                                                                .exitPosition = exit.position,
                                                                .builderElementsInCircuit = {way.begin(), way.end()}}));
        elementsInCircuit.insert(elementsInCircuit.end(), way.begin(), way.end());
    }
}

bool NewCircuitController::WouldBePartOfValidCircuit(BuilderElement3D& element) const {
    if (!element.canBePartOfCircuit) return false;
    auto all = PlacedLinks();
    AddOnce(all, {&element});
    return std::ranges::any_of(
        GroupsOf(all), [&](auto& group) { return Has(group, &element) && Has(WayThrough(group, all), &element); });
}

void NewCircuitController::Remove(const BuilderElement3D& element) {
    auto isThatOne = [&](auto& other) { return other.Get() == &element; };
    std::erase_if(elementsInCircuit, isThatOne);
    if (auto circuit = GetCircuit(&element)) std::erase_if(circuit->builderElementsInCircuit, isThatOne);
}

std::shared_ptr<Circuit> NewCircuitController::GetCircuit(const BuilderElement* element) const {
    auto found =
        std::find_if(circuitList.rbegin(), circuitList.rend(), [&](auto& circuit) { return Has(circuit, element); });
    return found == circuitList.rend() ? nullptr : *found;
}

std::shared_ptr<Circuit> NewCircuitController::GetCircuit(const Ref<DogController>& dog) const {
    for (auto& circuit : circuitList)
        if (dog && circuit->dogInCircuit == dog) return circuit;
    return nullptr;
}

std::vector<std::size_t> NewCircuitController::GetCircuits(const Links& elements) const {
    return GroupsHolding(circuitList, elements);
}

Links NewCircuitController::GetAdjacentCircuitElements(BuilderElement3D& element) const {
    return NeighboursOf(element, PlacedLinks());
}

std::optional<AdjacencyInfo> NewCircuitController::AreAdjacents(BuilderElement3D& a, BuilderElement3D& b) {
    using enum BuilderElement3D::EntryPointType;
    if (!a.gridsEntryPoints || !b.gridsEntryPoints || a.PlacementGrid != b.PlacementGrid) return {};
    for (auto endOfA : {R_bone, L_bone})
        for (auto endOfB : {R_bone, L_bone}) {
            auto one = (*a.gridsEntryPoints)[static_cast<std::size_t>(endOfA)];
            auto other = (*b.gridsEntryPoints)[static_cast<std::size_t>(endOfB)];
            if (std::abs(one.x - other.x) + std::abs(one.y - other.y) == 1)
                return AdjacencyInfo{&a, endOfA, &b, endOfB};
        }
    return {};
}

NewCircuitController::EntryPoint NewCircuitController::GetEntryPointPosition(BuilderElement3D& end) const {
    auto neighbours = GetAdjacentCircuitElements(end);
    if (neighbours.empty()) return {};
    if (AreAdjacents(end, *neighbours.front())->adjacentEntryPoint1 == BuilderElement3D::EntryPointType::L_bone)
        return {end.EndPosition(BuilderElement3D::EntryPointType::R_bone), RelativePosition::Back};
    return {end.EndPosition(BuilderElement3D::EntryPointType::L_bone), RelativePosition::Front};
}

}    // namespace game
