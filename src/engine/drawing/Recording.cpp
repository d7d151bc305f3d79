#include "Recording.h"

namespace engine {

void Recording::Begin(Box area) {
    whole = clip = area;
    calls.clear();
    allCorners.clear();
    allIndices.clear();
}

Recording::Call* Recording::Add(Kind kind, Box area, const Pixels* pixels, Colour colour) {
    if (!area.Meets(clip)) return nullptr;
    auto& call = calls.emplace_back(kind, area.Common(clip), colour);
    call.pixels = pixels;
    if (pixels) call.revision = pixels->revision;
    call.fingerprint.Add(kind, call.bounds, colour, call.pixels.Id(), call.revision);
    return &call;
}

void Recording::Fill(Box area, Colour colour) { Add(Kind::Fill, area, nullptr, colour); }

void Recording::Copy(const Pixels& pixels, Box part, int x, int y, Colour tint) {
    auto* call = Add(Kind::Copy, {x, y, x + part.Width(), y + part.Height()}, &pixels, tint);
    if (!call) return;
    call->part = call->bounds.Moved(part.left - x, part.top - y);
    call->fingerprint.Add(call->part);
}

void Recording::Draw(std::span<const Corner> corners, std::span<const int> indices, const Pixels* pixels) {
    Vector2 least{1e9f, 1e9f}, most = -least;
    for (auto& corner : corners) {
        least = {std::min(least.x, corner.position.x), std::min(least.y, corner.position.y)};
        most = {std::max(most.x, corner.position.x), std::max(most.y, corner.position.y)};
    }
    auto* call = Add(Kind::Draw, Box::Around(least, most), pixels, {});
    if (!call) return;
    call->firstCorner = allCorners.size();
    call->cornerCount = corners.size();
    call->firstIndex = allIndices.size();
    call->indexCount = indices.size();
    allCorners.insert(allCorners.end(), corners.begin(), corners.end());
    allIndices.insert(allIndices.end(), indices.begin(), indices.end());
    call->fingerprint.AddAll(corners);
    call->fingerprint.AddAll(indices);
}

bool Recording::Touches(Box area) const {
    return std::ranges::any_of(calls, [&](auto& call) { return call.bounds.Meets(area); });
}

// Areas that overlap become one. When there are too many, the new one is joined to that which grows least by it.
static void AddChange(std::vector<Box>& changes, Box area) {
    constexpr std::size_t mostAreas = 24;
    auto size = [](Box box) { return static_cast<std::int64_t>(box.Width()) * box.Height(); };
    auto waste = [&](Box other) { return other.Meets(area) ? -1 : size(area.Joined(other)) - size(other); };
    while (!changes.empty()) {
        auto nearest = std::ranges::min_element(changes, {}, waste);
        if (!nearest->Meets(area) && changes.size() < mostAreas) break;
        area = area.Joined(*nearest);
        changes.erase(nearest);
    }
    changes.push_back(area);
}

// Compares the recordings call by call: where a call is in only one of them, its area has changed. After a difference,
// the next common call is looked for nearby.
std::vector<Box> Recording::ChangesSince(const Recording& earlier) const {
    if (whole != earlier.whole) return {whole};
    std::span<const Call> now = calls, before = earlier.calls;
    auto callsUntilAlike = [&] {
        constexpr std::size_t reach = 32;
        for (std::size_t both = 0; both < reach; ++both)
            for (std::size_t own = 0; own <= both && own < now.size(); ++own)
                if (both - own < before.size() && now[own].fingerprint == before[both - own].fingerprint)
                    return std::pair(own, both - own);
        return std::pair(std::min(now.size(), reach / 2), std::min(before.size(), reach / 2));
    };

    std::vector<Box> changes;
    while (!now.empty() || !before.empty()) {
        auto [added, removed] = callsUntilAlike();
        for (auto& call : now.first(added)) AddChange(changes, call.bounds);
        for (auto& call : before.first(removed)) AddChange(changes, call.bounds);
        std::size_t alike = added + removed == 0;
        now = now.subspan(added + alike);
        before = before.subspan(removed + alike);
    }
    return changes;
}

bool Recording::IsSpoilt() const { return std::ranges::any_of(calls, &Call::IsSpoilt); }

void Recording::Replay(Surface& surface, Box area) const {
    surface.Clip(area);
    Box set = area;
    for (auto& call : calls) {
        if (!call.bounds.Meets(area) || call.IsSpoilt()) continue;
        // Only triangles can reach beyond their bounds.
        Box needed = call.kind == Kind::Draw ? call.bounds.Common(area) : area;
        if (std::exchange(set, needed) != needed) surface.Clip(needed);
        switch (call.kind) {
        case Kind::Fill: surface.Fill(call.bounds, call.colour); break;
        case Kind::Copy: surface.Copy(*call.pixels, call.part, call.bounds.left, call.bounds.top, call.colour); break;
        case Kind::Draw:
            surface.Draw(std::span(allCorners).subspan(call.firstCorner, call.cornerCount),
                         std::span(allIndices).subspan(call.firstIndex, call.indexCount), call.pixels.Get());
        }
    }
    surface.Clip(area);
}

}    // namespace engine
