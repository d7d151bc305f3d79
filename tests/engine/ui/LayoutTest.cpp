#include "engine/ui/Layout.h"

#include "engine/base/Process.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"

#include <gmock/gmock.h>

namespace engine {

using testing::ElementsAre;

struct LayoutTest : testing::Test {
    void Fill(const Layout& layout, int count) {
        for (int i = 0; i < count; ++i)
            AddElement(layout, std::to_string(i)).PlaceAt(at::centre, {}, {20 + 10.0f * static_cast<float>(i), 20});
    }
    // Lower left corners, from that of the layout's own area.
    std::vector<Vector2> Corners(const Layout& layout) {
        std::vector<Vector2> corners;
        for (auto& child : layout.Host().Children())
            corners.push_back(Vector2(child->LocalPosition()) + child->Need<Area>().LocalRect().position -
                              layout.OwnArea().LocalRect().position);
        return corners;
    }
    Process process;
    Canvas& canvas = MakeCanvas(The<Scenes>().Add("canvas"));
};

TEST_F(LayoutTest, PlacesElementsSideBySide) {
    auto& row = AddRow(canvas, "row", 5).Pad({10, 0, 0, 0}).Align(at::topLeft).PlaceAt(at::centre, {}, {200, 100});
    auto& centred = AddRow(canvas, "centred", 5).PlaceAt(at::centre, {}, {200, 100});
    auto& column = AddColumn(canvas, "column", 5).Align(at::topRight).PlaceAt(at::centre, {}, {100, 200});
    auto& grid = AddGrid(canvas, "grid", {40, 30}, {10, 5}).Align(at::topLeft).PlaceAt(at::centre, {}, {95, 100});
    for (auto* layout : {&row, &centred, &column, &grid}) Fill(*layout, 3);
    process.RunFrame(0.1);
    EXPECT_THAT(Corners(row), ElementsAre(Vector2(10, 80), Vector2(35, 80), Vector2(70, 80)));
    EXPECT_THAT(Corners(centred), ElementsAre(Vector2(50, 40), Vector2(75, 40), Vector2(110, 40)));
    EXPECT_THAT(Corners(column), ElementsAre(Vector2(80, 180), Vector2(70, 155), Vector2(60, 130)));
    EXPECT_THAT(Corners(grid), ElementsAre(Vector2(0, 70), Vector2(50, 70), Vector2(0, 35)));
    EXPECT_EQ(grid.Host().Children()[2]->Need<Area>().Size(), Vector2(40, 30));
}

TEST_F(LayoutTest, SkipsWhatIsInactiveOrLeaving) {
    auto& row = AddRow(canvas, "row").Align(at::left).PlaceAt(at::centre, {}, {200, 20});
    Fill(row, 4);
    row.Host().Children()[0]->Destroy();
    row.Host().Children()[2]->Active(false);
    UpdateLayout(row.Host());
    EXPECT_EQ(Corners(row)[1], Vector2(0, 0));
    EXPECT_EQ(Corners(row)[3], Vector2(30, 0));
}

TEST_F(LayoutTest, GrowsWithItsContentThroughSeveralLevels) {
    auto& panel = AddColumn(canvas, "panel", 10).Pad({5, 5, 5, 5}).FitContent();
    auto& row = AddRow(panel, "row", 10).FitContent();
    Fill(row, 2);
    auto& footer = AddElement(panel, "footer").PlaceAt(at::centre, {}, {10, 15});
    canvas.UpdateNow();
    EXPECT_EQ(panel.OwnArea().Size(), Vector2(70, 55));
    Fill(row, 1);
    process.RunFrame(0.1);
    EXPECT_EQ(panel.OwnArea().Size(), Vector2(100, 55));
    EXPECT_EQ(footer.Host().Position(), canvas.Host().ToWorld().Point({0, -15, 0}));
}

TEST_F(LayoutTest, ARowThatGrowsToOneSideKeepsItsElementsWithin) {
    auto& row = AddRow(canvas, "row").FitContent();
    row.OwnArea().pivot = at::left;
    Fill(row, 3);
    process.RunFrame(0.1);
    EXPECT_THAT(Corners(row), ElementsAre(Vector2(0, 0), Vector2(20, 0), Vector2(50, 0)));
}

TEST_F(LayoutTest, WhatWasPlacedMayBeMovedUntilSomethingChanges) {
    auto& row = AddRow(canvas, "row").Align(at::left).PlaceAt(at::centre, {}, {200, 20});
    Fill(row, 2);
    process.RunFrame(0.1);
    auto& first = *row.Host().Children()[0];
    auto place = first.LocalPosition();
    first.LocalPosition(place + Vector3(0, 30, 0));
    process.RunFrame(0.1);
    EXPECT_EQ(first.LocalPosition(), place + Vector3(0, 30, 0));
    Fill(row, 1);
    process.RunFrame(0.1);
    EXPECT_EQ(first.LocalPosition(), place);
}

}    // namespace engine
