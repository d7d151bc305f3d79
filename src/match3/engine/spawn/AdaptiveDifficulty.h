#pragma once

#include "data/Engine.h"
#include "engine/base/Event.h"
#include "match3/board/BoardCoord.h"
#include "match3/board/TileColorType.h"
#include "match3/engine/spawn/AdaptiveDifficultyParams.h"

#include <array>
#include <optional>
#include <vector>

namespace game {

class AdaptiveDifficultyBoardData;
class DefaultTile;

// Chooses the tiles of one spawner so that the level goes at its expected pace. A colour helps when many tiles of its
// own lie where the new one will land; whether to help is up to the spawner's blastiness or the player's progress.
class AdaptiveDifficulty {
public:
    using Colors = std::vector<TileColorType>;

    AdaptiveDifficulty(AdaptiveDifficultyBoardData& board, const AdaptiveDifficultyParams& params, BoardCoord spawner);

    DefaultTile* GetTile(const Colors& allowedColors);    // not on the board yet; null without any colour

    void SetBlastinessLevel(Blastiness value) { params.blastinessLevel = value; }
    Blastiness GetBlastinessLevel() const { return params.blastinessLevel; }

private:
    struct Candidate {
        TileColorType color;
        unsigned points;
        bool operator==(const Candidate&) const = default;
    };
    using Candidates = std::vector<Candidate>;

    void PlayerContinuesPlaying(int continues);

    float ProgressGap() const;
    DefaultTile* GetNonColorTile();
    void AvoidRepetition(Candidates& candidates);
    bool IsCascadeLong() const;
    bool IgnoresDensity(float gap) const;
    // Tells whether one of the colours has to come now.
    bool ConsiderDensity(Candidates& candidates, const Colors& allowedColors, float gap) const;
    Blastiness LeaningFor(float gap) const;
    TileColorType AvoidReadyMatch(const Candidates& candidates, int chosen, float gap, int allowedColors,
                                  BoardCoord landing) const;

    AdaptiveDifficultyBoardData& board;
    AdaptiveDifficultyParams params;
    BoardCoord spawner;
    std::array<TileColorType, 4> lastSpawnedColors{};    // a ring
    std::size_t currentIndexInLastSpawnedColors = 0;
    int tilesOfMove = 0;                // since the player last made one
    Candidates storedPointsPerColor;    // of the last tile
    bool levelFinished = false;
    std::optional<float> movesOfLevel;    // the limit's MaxMoves before the first continue, which changes it
    Connections connections;
};

}    // namespace game
