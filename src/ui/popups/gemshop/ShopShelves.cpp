#include "ShopShelves.h"

#include "engine/ui/Canvas.h"

namespace game {

static constexpr float shelvesGap = 24;    // between the pieces of furniture, and around them
static constexpr float largestShelvesScale = 1.5f;
static constexpr double arrivalSeconds = 0.35;

void ShopShelves::Restock(bool scrolls) {
    isScrolled = scrolls;
    auto& content = Host().Need<Area>();
    float from = scrolls ? content.AnchoredPosition().x : 0;
    content.AnchoredPosition({});
    Arrange();

    auto slide = [this](float x) { goods->AnchoredPosition({x, 0}); };
    slide(from);
    goods->Host().Need<Group>().takesTouches = false;
    arrival.Kill();
    arrival = Change(from, 0.0f, arrivalSeconds, slide).Ease(Ease::OutCubic).Target(*this).OnComplete([this] {
        goods->Host().Need<Group>().takesTouches = true;
    });
}

void ShopShelves::OnLateFrame() {
    if (Host().Need<Area>().Above()->Size() != room) Arrange();
}

ShopShelves::Plan ShopShelves::PlanFor(int shelves) const {
    int count = static_cast<int>(smallItems->Host().Children().size());
    Plan plan{shelves, std::max((count + shelves - 1) / shelves, 1)};
    plan.cupboard = smallItems->cellSize * Vector2(plan.columns, shelves) + smallItems->padding.Sum();
    auto big = bigItems->ContentSize();
    float gap = big.x > 0 ? shelvesGap : 0;
    plan.size = IsUpright() ? Vector2(std::max(big.x, plan.cupboard.x), big.y + gap + plan.cupboard.y)
                            : Vector2(big.x + gap + plan.cupboard.x, std::max(big.y, plan.cupboard.y));
    plan.scale = std::min((room.y - shelvesGap) / plan.size.y, largestShelvesScale);
    if (!isScrolled) plan.scale = std::min(plan.scale, (room.x - 2 * shelvesGap) / plan.size.x);
    return plan;
}

void ShopShelves::Arrange() {
    auto& content = Host().Need<Area>();
    room = content.Above()->Size();
    if (room.x <= 2 * shelvesGap || room.y <= shelvesGap) return;

    auto plan = PlanFor(2);
    if (auto taller = PlanFor(3); IsUpright() && taller.scale > plan.scale) plan = taller;
    smallItems->columns = plan.columns;
    for (int shelf = 0; auto& plank : planks->Children()) plank->Active(shelf++ < plan.shelves);

    float besideGoods = keeper->Size().x + shelvesGap;
    bool hasKeeper =
        !IsUpright() && (isScrolled || (plan.size.x + besideGoods) * plan.scale + 2 * shelvesGap <= room.x);
    keeper->Host().Active(hasKeeper);
    float left = hasKeeper ? besideGoods : 0;

    auto big = bigItems->ContentSize();
    bigItems->PlaceAt(IsUpright() ? at::top : at::topLeft, {IsUpright() ? 0 : left + big.x / 2, -big.y / 2}, big);
    cupboard->PlaceAt(IsUpright() ? at::bottom : at::bottomRight,
                      {IsUpright() ? 0 : -plan.cupboard.x / 2, plan.cupboard.y / 2}, plan.cupboard);

    goods->Size(plan.size + Vector2(left, 0));
    goods->Host().LocalScale({plan.scale, plan.scale, 1});
    content.Size({std::max(room.x, goods->Size().x * plan.scale + 2 * shelvesGap), room.y});
    UpdateLayout(Host());
}

}    // namespace game
