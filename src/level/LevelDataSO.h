#pragma once

#include "level/BoardDataSO.h"
#include "match3/board/setup/DynamicDifficultyInfo.h"

namespace game {

class LevelBoardData;

// How many moves the endless mode takes away: a number between these, both included.
struct InfiniteModeInfoSO {
    int minValue = 0;
    int maxValue = 0;
    static Members Fields(auto list) {
        return list(Field("minValue", &InfiniteModeInfoSO::minValue), Field("maxValue", &InfiniteModeInfoSO::maxValue));
    }
};

// A whole level: its boards in the order of play, and what holds for all of them.
class LevelDataSO : public ISerializableObject {
public:
    void Serialize(Component& object) override;
    void Deserialize(Component& object, Problems& problems) override;

    std::string id;                                // the name of its object
    UnlessEmpty<std::string> loseConditionsSet;    // a reader takes the default set, whatever it says
    std::optional<InfiniteModeInfoSO> infiniteModeInfo;
    std::unique_ptr<AbstractLoseConditionSO> globalLoseCondition;
    UnlessEmpty<std::vector<BoardDataSO>> boardDatas;
    std::optional<DynamicDifficultyInfo> dynDiffInfo;    // read from level files, but never written into them
    static Members Fields(auto list) {
        using L = LevelDataSO;
        return list(Field("id", &L::id), Field("lcs", &L::loseConditionsSet), Field("imi", &L::infiniteModeInfo),
                    Field("glc", &L::globalLoseCondition), Field("bs", &L::boardDatas),
                    Field("dynDiff", &L::dynDiffInfo));
    }
};

// As much of a level as its goals and limits need.
class LevelDataInfoSO {
public:
    void Deserialize(LevelBoardData& level, Problems& problems);

    std::string id;
    UnlessEmpty<std::string> loseConditionsSet;
    std::unique_ptr<AbstractLoseConditionSO> globalLoseCondition;
    UnlessEmpty<std::vector<BoardDataInfoSO>> boardDatas;
    static Members Fields(auto list) {
        using L = LevelDataInfoSO;
        return list(Field("id", &L::id), Field("lcs", &L::loseConditionsSet), Field("glc", &L::globalLoseCondition),
                    Field("bs", &L::boardDatas));
    }
};

}    // namespace game
