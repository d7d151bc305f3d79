#include "engine/base/Types.h"

#include "engine/base/Object.h"

#include <gmock/gmock.h>

namespace engine {

enum class Treat { None = -1, Bone = 0, Ball = 1, Disc = 7 };

// Live objects, as a board has them.
struct Goal : Object {
    int left = 3;
    static Members Fields(auto list) { return list(Field("Left", &Goal::left)); }
};
struct TreatGoal : Goal {
    Treat treat = Treat::Bone;
    float seconds = 2;
    static Members Fields(auto list) {
        return Extend<Goal>(list, Field("Treat", &TreatGoal::treat), Field("Seconds", &TreatGoal::seconds));
    }
};
struct HiddenGoal : TreatGoal {};

// Their records.
struct Record {
    virtual ~Record() = default;
    std::string name;
    static Members Fields(auto list) { return list(Field("n", &Record::name)); }
};
struct GoalRecord : Record {
    int least = 0;
    static Members Fields(auto list) { return Extend<Record>(list, Field("min", &GoalRecord::least)); }
};
struct AllGoalsRecord : GoalRecord {
    std::vector<std::unique_ptr<GoalRecord>> goals;
    static Members Fields(auto list) { return Extend<GoalRecord>(list, Field("conds", &AllGoalsRecord::goals)); }
};
struct Stranger {
    virtual ~Stranger() = default;
};

static const TypeTable typesTypes{
    Type::Of<Goal>("Board.Goal"),
    Type::Of<TreatGoal, Goal>("Board.TreatGoal"),
    Type::Of<HiddenGoal, TreatGoal>("Board.HiddenGoal"),
    Type::Of<Record>("Files.Record").Serving<Goal>(),
    Type::Of<GoalRecord, Record>("Files.GoalRecord").Serving<TreatGoal>(),
    Type::Of<AllGoalsRecord, GoalRecord>("Files.AllGoalsRecord"),
    Type::Of<Stranger>("Files.Stranger").Serving<HiddenGoal>(),
    Type::Of<Treat>("Data.Outer+Treat"),
};

TEST(Types, TheNearestServantOfTheWantedKindServesAClass) {
    EXPECT_EQ(FindServing<Record>(*FindType("Board.Goal"))->name, "Files.Record");
    EXPECT_EQ(FindServing<Record>(*FindType("Board.HiddenGoal"))->name, "Files.GoalRecord");
    EXPECT_EQ(FindServing<Record>(*FindType("Files.Record")), nullptr);
    EXPECT_EQ(FindServing<Stranger>(*FindType<HiddenGoal>())->Served(), FindType<HiddenGoal>());
    EXPECT_EQ(FindType("Board.Cat"), nullptr);
}

TEST(Types, LiveObjectsAreWrittenAndChangedByTheNamesOfTheirMembers) {
    HiddenGoal hidden;
    Goal& goal = hidden;
    EXPECT_EQ(WriteJson(WriteMembers(goal)), R"({"Left":3,"Treat":0,"Seconds":2.0})");

    Problems problems;
    ReadMembers(ReadJson(R"({"Left":9,"Seconds":5,"Treat":44})").value, goal, problems);
    EXPECT_EQ(problems, Problems{});
    EXPECT_EQ(WriteJson(WriteMembers(goal)), R"({"Left":9,"Treat":44,"Seconds":5.0})");
    EXPECT_NE(WriteMembers(goal), WriteMembers(HiddenGoal()));
}

TEST(Types, ARecordOfADerivedClassIsWrittenAndReadWithItsType) {
    AllGoalsRecord all;
    all.goals.push_back(std::make_unique<GoalRecord>());
    all.goals.push_back(std::make_unique<AllGoalsRecord>());
    all.goals[1]->least = 4;
    auto text = WriteJson(Write(all));
    EXPECT_EQ(text, R"({"n":"","min":0,"conds":[{"n":"","min":0},)"
                    R"({"$type":"Files.AllGoalsRecord, Game","n":"","min":4,"conds":[]}]})");
    AllGoalsRecord again;
    EXPECT_EQ(ReadJson(text, again), Problems{});
    EXPECT_EQ(WriteJson(Write(again)), text);
}

TEST(Types, AFileCreatesOnlyWhatFitsThePlace) {
    AllGoalsRecord all;
    EXPECT_EQ(
        ReadJson(R"({"conds":[{"$type":"Files.Stranger"},{"$type":"Files.Record, Game"},{"$type":"None"},
                                    {"$type":"Data.Outer+Treat"},5,{"min":2}]})",
                 all),
        (Problems{"conds[0]: no class \"Files.Stranger\" fits here", "conds[1]: no class \"Files.Record\" fits here",
                  "conds[2]: no class \"None\" fits here", "conds[3]: no class \"Data.Outer+Treat\" fits here",
                  "conds[4]: a whole number can't be used here"}));
    ASSERT_EQ(all.goals.size(), 1u);
    EXPECT_EQ(all.goals[0]->least, 2);
}

TEST(Enumerations, KnowTheirNamesAndNumbers) {
    EXPECT_EQ(NameOf(Treat::Disc), "Disc");
    EXPECT_EQ(NameOf(static_cast<Treat>(5)), "");
    EXPECT_EQ(ValueOf<Treat>("None"), Treat::None);
    EXPECT_EQ(ValueOf<Treat>("Cat"), std::nullopt);
    auto& treat = FindType("Data.Outer+Treat")->enumeration();
    EXPECT_THAT(treat.enumerators, testing::ElementsAre(testing::FieldsAre("Bone", 0), testing::FieldsAre("Ball", 1),
                                                        testing::FieldsAre("Disc", 7), testing::FieldsAre("None", -1)));
}

}    // namespace engine
