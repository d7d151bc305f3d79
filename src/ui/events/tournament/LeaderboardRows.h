#pragma once

#include "data/AssetReferences.h"
#include "data/Leaderboard.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Image;
class Label;
}    // namespace engine

// The rows of a leaderboard, in its own popup and beside the one before a level. Each is a ticket with two holes.
namespace game {

struct BoardUserData {
    std::string User;
    int Score = 0;
    int Position = 1;
    bool IsCurrentUser = false;
};

enum class RankingType { OwnUser, Friend };
enum class HolePosition { Right, Left };

struct HoleData {
    SpriteReference hole;
    HolePosition holePosition{};
};

struct HoleImageData {
    Ref<Image> hole;
    HolePosition holePosition{};
};

// The look of the player's row, or of the others.
struct RankingImages {
    SpriteReference background;
    std::vector<HoleData> holeList;
    RankingType rankingType{};
};

class GenericBoardUserViewData : public Component {
public:
    virtual void Init(const BoardUserData& data);    // throws unless each picture that it needs is listed exactly once

    Ref<Label> userName, userPosition, userScore;
    Ref<Image> background;
    std::vector<HoleImageData> holeList;
    std::vector<RankingImages> rankingImagesList;
    Ref<SceneObject> trophyIcon, medalIcon;    // of the first place

protected:
    bool IsFirstPosition = false;

private:
    void SetDataColourToWhite();
    void SetFriendsColour();
    void SetPositionToWhite();
    void SetHolesSprite(const RankingImages& images);
};

// The first place also shows the prize.
class ScoreAndChestBoardUserViewData : public GenericBoardUserViewData {
public:
    void Init(const BoardUserData& data) override;

    Ref<SceneObject> chestIcon;
};

// Fills a container with rows.
class LeaderboardUtils {
public:
    LeaderboardUtils(const GenericBoardUserViewData& rowTemplate, SceneObject& list, bool showScore)
        : rowTemplate(rowTemplate),
          list(list),
          showScore(showScore) {}

    void ShowUsers(const std::vector<UserScoreData>& users, const std::string& currentUser) const;    // in this order
    void ClearPreviousUsers() const;

private:
    const GenericBoardUserViewData& rowTemplate;
    SceneObject& list;
    bool showScore;
};

// The short leaderboard of the popup before a level.
class LeaderboardListLoader : public Component {
public:
    void Init() { leaderboardUtils.emplace(*rowTemplate, *list, true); }
    void LoadUsers(const std::vector<UserScoreData>& users, const std::string& currentUser) const {
        leaderboardUtils.value().ShowUsers(users, currentUser);
    }

    Ref<SceneObject> list;
    Ref<GenericBoardUserViewData> rowTemplate;

private:
    std::optional<LeaderboardUtils> leaderboardUtils;
};

}    // namespace game
