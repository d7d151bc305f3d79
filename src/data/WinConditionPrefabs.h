#pragma once

#include "data/AssetReferences.h"
#include "data/BoardTypes.h"
#include "data/Engine.h"
#include "engine/base/DataAssets.h"

namespace game {

// How the goals of a level are shown: the first entry with a win condition of exactly the goal's class serves it.
struct WinConditionPrefab {
    Template wincondition;
    Template prefab;
    static Members Fields(auto list) {
        return list(Field("wincondition", &WinConditionPrefab::wincondition),
                    Field("prefab", &WinConditionPrefab::prefab));
    }
};
struct WinConditionPrefabSet : DataAsset {
    std::vector<WinConditionPrefab> list;
    static Members Fields(auto list) { return list(Field("list", &WinConditionPrefabSet::list)); }
};

// The same by the kind of the win condition.
struct WinConditionPrefabType {
    Template winConditionPrefab;
    WinConditionType winConditionType{};
    static Members Fields(auto list) {
        return list(Field("winConditionPrefab", &WinConditionPrefabType::winConditionPrefab),
                    Field("winConditionType", &WinConditionPrefabType::winConditionType));
    }
};
struct WinConditionPrefabList : DataAsset {
    std::vector<WinConditionPrefabType> spriteInitialPack;
    static Members Fields(auto list) {
        return list(Field("spriteInitialPack", &WinConditionPrefabList::spriteInitialPack));
    }
};

}    // namespace game
