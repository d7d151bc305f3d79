#include "TournamentParts.h"

#include "content/Orientation.h"
#include "content/popups/information/RewardParts.h"
#include "engine/ui/Layout.h"
#include "ui/events/tournament/LeaderboardRows.h"
#include "ui/home/hud/TournamentClock.h"
#include "ui/popups/levelinfo/LevelInfoPopup.h"
#include "ui/popups/rewards/ProductReceivedViewManager.h"

namespace game {
namespace cup {

std::string Art(std::string_view name) { return "events/tournament/" + std::string(name); }

void Dress(Image& panel, std::string title) {
    panel.sprite = SpriteReference(Art("panel"));
    auto lettering = style::title;
    lettering.outline = Colour::Hex(0x8a1456);
    auto& band = AddImage(panel, "ribbon", Art("ribbon")).PlaceAt(at::top, {0, -6}, {720, 132});
    band.takesTouches = false;    // an upright panel's close button lies close to it
    AddLine(band, "title", std::move(title), lettering, Colour()).Fill(110, 34, 110, 4);
}

Label& AddWords(Under parent, std::string name, std::string term, const TextStyle& style) {
    return AddText(parent, std::move(name), std::move(term), style, Colour()).FitContent(false, false);
}

Label& AddHeading(Under parent, std::string term, float size) {
    return AddLine(parent, "heading", std::move(term), {.size = size, .outline = violet, .outlineWidth = 4}, gold);
}

Image& AddArena(Image& panel, Vector2 anchor, Vector2 position) {
    auto& arena = AddImage(panel, "arena", Art("arena")).PlaceAt(anchor, position, {520, 440});
    AddRays(arena, {0, 10}, 400);
    Pulse(AddImage(arena, "cup", Art("cup")).PlaceAt(at::centre, {0, 6}, {230, 230}).OwnArea(), 1.04f, 2.4);
    return arena;
}

ProductReceivedViewManager& AddPrizeCard(Image& panel, Vector2 anchor, Vector2 position, float width) {
    auto& card = AddImage(panel, "prize", Art("card")).PlaceAt(anchor, position, {width, 176});
    auto& tab = AddImage(card, "tab", Art("plate")).PlaceAt(at::top, {0, 2}, {340, 48});
    AddHeading(tab, "TournamentPrizeKeyId", 34).Fill(20, 3, 20, 3);
    auto& views = card.Host().Add<GenericProductWithoutBackgroundAndChangingColourReceivedViewManager>();
    views.container = &AddFittedRow(card, at::centre, {0, -8}, {width - 40, 150}, 0.85f);
    return views;
}

TournamentClock& AddClock(Image& plate, float size) {
    AddImage(plate, "clock", "interface/clock").PlaceAt(at::left, {size * 0.35f, 0}, Vector2{size, size} * 1.45f);
    return AddNumber(plate, "time", size, violet).Fill(size * 1.1f, 2, size * 0.35f, 2).Host().Add<TournamentClock>();
}

// ---- Rows of the leaderboard

// From the left: the place, the name, and the points behind the cup of the leader. `unit` is the height of the row.
template<class Row> static Row& AddTicket(SceneObject& root, Vector2 size, float nameEnd) {
    float unit = size.y;
    auto& ticket = AddPattern(root, "row", size);
    auto& row = ticket.Host().Add<Row>();
    row.background = &AddImage(ticket, "ticket", Art("row-rival")).Fill();
    for (auto [side, edge, inwards] :
         {std::tuple{HolePosition::Left, at::left, 1.0f}, std::tuple{HolePosition::Right, at::right, -1.0f}}) {
        auto& hole = AddImage(ticket, "hole", Art("hole-rival"));
        row.holeList.push_back({&hole.PlaceAt(edge, {inwards * unit * 0.22f, 2}, Vector2{unit, unit} * 0.16f), side});
    }
    for (auto [type, name] : {std::pair{RankingType::OwnUser, "own"}, {RankingType::Friend, "rival"}}) {
        SpriteReference hole(Art("hole-") + name);
        row.rankingImagesList.push_back(
            {SpriteReference(Art("row-") + name), {{hole, HolePosition::Left}, {hole, HolePosition::Right}}, type});
    }

    auto addLabel = [&](std::string name, float part, Vector2 align = at::centre) -> Label& {
        return AddLabel(ticket, std::move(name), {},
                        {.size = unit * part, .align = align, .wraps = false, .shrinks = true});
    };
    row.medalIcon = &AddImage(ticket, "medal", Art("medal"))
                         .PlaceAt(at::left, {unit * 0.72f, 2}, Vector2{unit, unit} * 0.84f)
                         .Host();
    row.userPosition = &addLabel("place", 0.5f).PlaceAt(at::left, {unit * 0.72f, 3}, {unit * 0.6f, unit * 0.6f});
    row.userName = &addLabel("name", 0.46f, at::left).Fill(unit * 1.22f, 8, nameEnd, 4);
    row.userScore = &addLabel("score", 0.52f, at::right).PlaceAt(at::right, {-unit * 0.9f, 2}, {unit, unit * 0.6f});
    return row;
}

GenericBoardUserViewData& AddRowPattern(SceneObject& root) {
    auto& row = AddTicket<ScoreAndChestBoardUserViewData>(root, {780, 104}, 400);
    AddImage(row, "rainbow", "tiles/color-bomb").PlaceAt(at::right, {-184, 2}, {58, 58});
    row.trophyIcon = &AddImage(row, "trophy", Art("cup")).PlaceAt(at::right, {-358, 4}, {80, 80}).Host();
    row.chestIcon = &AddImage(row, "chest", "shop/bundles/gems-chest").PlaceAt(at::right, {-268, 6}, {106, 88}).Host();
    return row;
}

}    // namespace cup

void AddShortLeaderboard(BaseLevelInfoPopup& popup, Image& panel) {
    auto& row = cup::AddTicket<GenericBoardUserViewData>(popup.Host(), {306, 68}, 100);
    row.trophyIcon = &AddImage(row, "trophy", cup::Art("cup")).PlaceAt(at::topLeft, {10, -2}, {44, 44}).Host();

    auto& board = AddImage(panel, "leaderboard", cup::Art("panel")).PlaceAt(at::left, {-180, -24}, {356, 520});
    PlaceUpright(board.OwnArea(), {at::bottom, {0, -436}, {356, 520}});
    AddImage(board, "rainbow", cup::Art("rainbow")).PlaceAt(at::top, {0, 36}, {250, 140});
    cup::AddHeading(board, "TournamentTitleKeyId", 42).PlaceAt(at::top, {0, -74}, {290, 50});
    auto& loader = board.Host().Add<LeaderboardListLoader>();
    loader.list = &AddColumn(board, "rows", 8).Align(at::top).Fill(25, 30, 25, 110).Host();
    loader.rowTemplate = &row;
    popup.leaderboardBackground = &board.Host();
    popup.leaderboardListLoader = &loader;
}

}    // namespace game
