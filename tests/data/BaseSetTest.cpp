#include "data/BaseSet.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Templates.h"

#include <gmock/gmock.h>

namespace game {

struct BaseSetTest : testing::Test {
    struct View : Component {};
    struct Wall : Component {};
    struct Goal : Component {};

    BaseSetTest() {
        Register<View>("First");
        Register<Wall>("Wall");
        Register<Goal>("BH_RemoveBorderLayerWinCondition");
        Register<Wall>("SecondWall");
    }
    template<class T> void Register(std::string name) {
        The<Templates>().Register("test/" + name, [](SceneObject& root) { root.Add<T>(); });
        set.prefabs.emplace_back("test/" + name);
    }
    std::size_t ObjectsInScene() { return The<Scenes>().FindAll<Component>().size(); }

    Process process;
    BaseSet set;
};

TEST_F(BaseSetTest, FindsTemplatesByNameAndByTheirFormerIds) {
    EXPECT_EQ(set.GetPrefab("Wall")->name, "Wall");
    EXPECT_EQ(set.GetPrefab("BH_RemoveBorderLayerCondition"), nullptr);
    auto* goal = set.GetPrefab("BH_RemoveBorderLayerWinCondition");
    ASSERT_TRUE(goal);
    EXPECT_EQ(set.GetPrefabById("BH_RemoveBorderLayerCondition"), goal);
    EXPECT_EQ(set.GetPrefabByName<Goal>("BH_RemoveBorderLayerCondition"), goal->Find<Goal>());
    EXPECT_EQ(set.GetPrefabByName<View>("Wall"), nullptr);
    EXPECT_EQ(set.GetFirstPrefab<Wall>(), set.GetPrefab("Wall")->Find<Wall>());
}

TEST_F(BaseSetTest, AnObjectIsKnownByItsNameOrElseByItsFirstComponent) {
    SceneObject named("Wall"), renamed("[1,2] Wall"), unknown("Unknown");
    renamed.Add<Wall>();
    EXPECT_EQ(set.GetPrefabId(named), "Wall");
    EXPECT_EQ(set.GetPrefabId(renamed), "Wall");
    EXPECT_EQ(set.GetPrefabId(unknown), "");

    SceneObject view("A view");
    view.Add<View>();
    EXPECT_EQ(set.GetPrefabId(view), "View");
    EXPECT_EQ(BaseSet().GetPrefabId(view), "");
}

TEST_F(BaseSetTest, ListsTheComponentsOfAllTemplates) {
    struct Unused : Component {};
    ASSERT_TRUE(set.GetAllPrefabs<Wall>());
    EXPECT_THAT(*set.GetAllPrefabs<Wall>(),
                testing::ElementsAre(set.GetPrefabByName<Wall>("Wall"), set.GetPrefabByName<Wall>("SecondWall")));
    ASSERT_TRUE(set.GetAllPrefabs<Unused>());
    EXPECT_TRUE(set.GetAllPrefabs<Unused>()->empty());
    EXPECT_FALSE(BaseSet().GetAllPrefabs<Wall>());
}

TEST_F(BaseSetTest, PutsCopiesWithTheNameOfTheirTemplateIntoTheScene) {
    auto* wall = set.InstantiatePrefabById<Wall>("SecondWall");
    ASSERT_TRUE(wall);
    EXPECT_EQ(wall->Host().name, "SecondWall");
    EXPECT_NE(&wall->Host(), set.GetPrefab("SecondWall"));
    EXPECT_EQ(set.InstantiateFirstPrefab<Wall>()->Host().name, "Wall");
    EXPECT_EQ(ObjectsInScene(), 2u);

    EXPECT_EQ(set.InstantiatePrefabById<Wall>("Nothing"), nullptr);
    EXPECT_EQ(set.InstantiatePrefab<Wall>("First"), nullptr);
    EXPECT_EQ(ObjectsInScene(), 2u);
}

}    // namespace game
