#include "data/BaseSet.h"
#include "engine/scene/Templates.h"
#include "match3/board/setup/BorderManager.h"
#include "match3/board/setup/Match3ElementBorder.h"
#include "tests/match3/BoardFixture.h"

namespace game {
namespace {

using enum BorderType;
using testing::ElementsAre;

class Borders : public BoardFixture {
protected:
    Borders() {
        for (auto& [name, number] : EnumerationOf<BorderType>().enumerators) {
            The<Templates>().Register("Borders/" + name, [type = static_cast<BorderType>(number)](SceneObject& root) {
                root.Add<Match3ElementBorder>().match3BorderType = type;
            });
            set.prefabs.emplace_back("Borders/" + name);
        }
    }

    template<class Manager = BorderManager> void Frame(std::string_view text) {
        auto& board = AddBoard(text);
        board.Host().Add<Manager>();
        board.borderSet = &set;
        board.Host().Need<ConfigLevel>().EnableBorders = true;
        Play(board);
    }

    std::vector<Match3ElementBorder*> PiecesOf(int row, int column) {
        auto pieces = logic->CurrentBoardData->Host().FindAllBelow<Match3ElementBorder>();
        std::erase_if(pieces, [&](auto* border) { return border->boardPiece.Get() != &Piece(row, column); });
        return pieces;
    }
    std::vector<BorderType> TypesOf(int row, int column) {
        std::vector<BorderType> types;
        for (auto* border : PiecesOf(row, column)) types.push_back(border->match3BorderType);
        return types;
    }

    BaseSet set;
};

TEST_F(Borders, ASingleCellIsFramedAllAround) {
    Frame("R");
    EXPECT_THAT(TypesOf(0, 0), ElementsAre(None_Filled, Line_Bottom, Line_Right, Inverse_Corner_BottomRight,    //
                                           None_Filled, Line_Bottom, Line_Left, Inverse_Corner_BottomLeft,      //
                                           None_Filled, Line_Top, Line_Right, Inverse_Corner_TopRight,          //
                                           None_Filled, Line_Top, Line_Left, Inverse_Corner_TopLeft));
    std::vector<Vector3> places;
    for (auto* border : PiecesOf(0, 0)) places.push_back(border->Host().Position());
    places.resize(4);
    EXPECT_THAT(places, ElementsAre(Vector3(-0.25f, 0.25f), Vector3(-0.25f, 0.75f), Vector3(-0.75f, 0.25f),
                                    Vector3(-0.75f, 0.75f)));
}

TEST_F(Borders, HolesDrawTheFrameOnTheirSide) {
    Frame("RGB / G#R / RGB");
    EXPECT_THAT(TypesOf(1, 1), ElementsAre(Corner_TopLeft, Corner_TopRight, Corner_BottomLeft, Corner_BottomRight));
    EXPECT_THAT(TypesOf(0, 1),
                ElementsAre(None_Filled, Line_Bottom, None_Filled, Line_Bottom, None_Filled, None_Filled));

    Frame("R## / ### / #G#");
    EXPECT_THAT(TypesOf(1, 1), ElementsAre(Inverse_Corner_TopLeft, None_Empty, Line_Bottom, Line_Bottom));
    EXPECT_THAT(TypesOf(0, 2), ElementsAre(None_Empty, None_Empty, None_Empty, None_Empty));
    EXPECT_THAT(TypesOf(2, 0), ElementsAre(None_Empty, Line_Right, None_Empty, Line_Right));
}

TEST_F(Borders, InnerCellsHaveGroundOnly) {
    Frame("R#B / GYR / RGB");
    EXPECT_THAT(TypesOf(1, 1), ElementsAre(None_Filled, None_Filled, None_Filled, None_Filled));
    Frame<BH_BorderManager>("RGB / GYR / RGB");
    EXPECT_THAT(TypesOf(1, 1), ElementsAre(None_Filled));
}

TEST_F(Borders, AFrameGoesWithItsBoard) {
    Frame("R");
    Frame("G");
    Run(0.1);
    EXPECT_EQ(The<Scenes>().FindAll<Match3ElementBorder>().size(), 16u);
}

TEST_F(Borders, WithoutASetThereIsNoFrame) {
    auto& board = AddBoard("R");
    board.Host().Add<BorderManager>();
    board.Host().Need<ConfigLevel>().EnableBorders = true;
    Play(board);
    EXPECT_TRUE(Logged(LogLevel::Error, "BorderSet is null"));
    EXPECT_TRUE(PiecesOf(0, 0).empty());
}

}    // namespace
}    // namespace game
