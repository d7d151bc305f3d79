#pragma once

#include "content/board/MatchRules.h"
#include "match3/board/tiles/BH_BallonTile.h"
#include "match3/engine/matches/MatchesFinderByTiles.h"
#include "match3/engine/matches/MatchRuleShapes.h"
#include "tests/match3/BoardFixture.h"

namespace game {

// A board whose matches stay until a test has them destroyed. Balloons are "r" and "g" for Red and Green.
struct FinderFixture : BoardFixture {
    FinderFixture() {
        AddTile<BH_BallonTile>('r', TileType::BALLOON, TileColorType::Red);
        AddTile<BH_BallonTile>('g', TileType::BALLOON, TileColorType::Green);
        AddTile<DefaultTile>('*', TileType::SPECIAL_BALLOON);
    }

    void ShowAtRest(std::string_view text) {
        if (finder) finder->Host().DestroyNow();
        Show(text);
        finder = &AddMatchesFinder(game);
    }

    // From now on the board plays by itself.
    void DestroyMatches(bool considerCombinationOfTriggers = false) {
        logic->TileMovementService->Init(finder.Get());
        StabilityChecker::Instance()->Init(finder.Get(), logic->TileMovementService.Get());
        finder->FindMatches(true);
        finder->DestroyAllMatches(considerCombinationOfTriggers);
    }

    // "Line4 00 01 02 03, Points ...": the rules and the cells of their tiles, by row and column.
    static std::string Describe(const std::vector<MatchData>& matches) {
        std::string text;
        for (auto& match : matches) {
            text += (text.empty() ? "" : ", ") + match.rule->Host().name;
            std::vector<std::string> places;
            for (auto& [tile, place] : PlacesOf(match.tiles))
                places.push_back(" " + std::to_string(place.Row) + std::to_string(place.Col));
            std::ranges::sort(places);
            for (auto& place : places) text += place;
        }
        return text;
    }

    template<class Rule> Rule& FindRule(std::string_view name) {
        return finder->Host().FindChild(name)->template Need<Rule>();
    }

    Ref<MatchesFinderByTiles> finder;
};

}    // namespace game
