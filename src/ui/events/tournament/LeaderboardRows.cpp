#include "LeaderboardRows.h"

#include "app/popups/GameDataGetterManager.h"
#include "app/services/ServiceLocator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

template<class Look, class Kind> static const Look& OnlyLook(const std::vector<Look>& looks, Kind Look::* key,
                                                             Kind kind) {
    if (std::ranges::count(looks, kind, key) != 1)
        throw std::runtime_error("A row of the leaderboard needs exactly one look of each kind");
    return *std::ranges::find(looks, kind, key);
}

void GenericBoardUserViewData::Init(const BoardUserData& data) {
    userName->text = data.User;
    userPosition->text = std::to_string(data.Position);
    userScore->text = std::to_string(data.Score);
    IsFirstPosition = data.Position == 1;
    trophyIcon->Active(IsFirstPosition);
    medalIcon->Active(IsFirstPosition);

    auto& images = OnlyLook(rankingImagesList, &RankingImages::rankingType,
                            data.IsCurrentUser ? RankingType::OwnUser : RankingType::Friend);
    background->sprite = images.background;
    SetHolesSprite(images);
    if (data.IsCurrentUser) SetDataColourToWhite();
    else SetFriendsColour();
}

void GenericBoardUserViewData::SetHolesSprite(const RankingImages& images) {
    for (auto& [image, side] : holeList) image->sprite = OnlyLook(images.holeList, &HoleData::holePosition, side).hole;
}

void GenericBoardUserViewData::SetDataColourToWhite() {
    userPosition->colour = userName->colour = userScore->colour = Colour();
}

void GenericBoardUserViewData::SetFriendsColour() {
    Colour textColour = Service<GameDataGetterManager>().LeaderboardBrownTextColour;
    userPosition->colour = userName->colour = userScore->colour = textColour;
    if (IsFirstPosition) SetPositionToWhite();    // it lies on the medal
}

void GenericBoardUserViewData::SetPositionToWhite() { userPosition->colour = Colour(); }

void ScoreAndChestBoardUserViewData::Init(const BoardUserData& data) {
    GenericBoardUserViewData::Init(data);
    chestIcon->Active(IsFirstPosition);
}

void LeaderboardUtils::ShowUsers(const std::vector<UserScoreData>& users, const std::string& currentUser) const {
    ClearPreviousUsers();
    int position = 0;
    for (auto& user : users)
        Copy(rowTemplate, &list)
            .Init({user.Name, showScore ? user.Score : 0, ++position, user.PlayerId == currentUser});
}

void LeaderboardUtils::ClearPreviousUsers() const { list.DestroyChildrenNow(); }

}    // namespace game
