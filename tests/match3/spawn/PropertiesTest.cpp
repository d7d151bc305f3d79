#include "data/DogTypes.h"
#include "engine/base/Types.h"
#include "match3/engine/spawn/IRuleEntryProperties.h"
#include "match3/engine/spawn/PropertiesData.h"
#include "match3/engine/spawn/RuleEntryPropertiesProvider.h"
#include "tests/match3/BoardFixture.h"

namespace game {
namespace {

class Alarm : public DefaultTile {
public:
    int seconds = 5;
    bool isRunning = true;
    game::TileType wakes = game::TileType::NORMAL;
    static Members Fields(auto list) {
        return list(Field("seconds", &Alarm::seconds), Field("isRunning", &Alarm::isRunning),
                    Field("wakes", &Alarm::wakes));
    }
};
const TypeTable propertiesTypes{Type::Of<Alarm, DefaultTile>("Test.Alarm")};

PropertyData Property(std::string name, RulePropertyType type, std::string value,
                      PropertyContext context = PropertyContext::AUTO_GENERADED) {
    PropertyData property;
    property.name = std::move(name);
    property.context = context;
    property.RulePropertyType(type);
    if (type == RulePropertyType::ENUM) property.EnumTypeName("Data.TileType");
    property.serializedValue = std::move(value);
    return property;
}

using enum RulePropertyType;

TEST(PropertyDataTest, MissingAndMisplacedValuesBecomeDefaults) {
    auto seconds = Property("", INTEGER, "\"12\"");
    EXPECT_EQ(seconds.IntValue(), 12);
    EXPECT_EQ(seconds.serializedValue, "12");
    seconds.RulePropertyType(INTEGER);
    EXPECT_EQ(seconds.GetValue<int>(), 12);
    EXPECT_EQ(seconds.GetValue<float>(), 0);
    seconds.RulePropertyType(FLOAT);
    EXPECT_EQ(seconds.serializedValue, "");
    EXPECT_EQ(seconds.FloatValue(), 0);
    EXPECT_NE(seconds.serializedValue, "");

    EXPECT_TRUE(Property("", BOOL, "true").BoolValue());
    EXPECT_TRUE(Property("", BOOL, "[tru").ObjectValue().IsNothing());
    EXPECT_EQ(Property("", STRING, "\"red\"").StringValue(), "red");
    auto kind = Property("", ENUM, "");
    EXPECT_EQ(kind.EnumValue(), 0);
    EXPECT_EQ(kind.serializedValue, "0");
    kind.EnumTypeName("Data.Actors.DogItemType");
    EXPECT_EQ(kind.GetValue<DogItemType>(), DogItemType::Skin);    // its first value, which is 1
    kind.EnumTypeName("Data.Unknown");
    kind.serializedValue = "3";
    EXPECT_TRUE(kind.ObjectValue().IsNothing());
}

struct TileProperties : BoardFixture {};

TEST_F(TileProperties, SetFieldsOfTheNewTileOrWaitForItsOwnCode) {
    AddTile<Alarm>('c', TileType::ROTATOR);
    auto& board = Show("R");
    PropertiesData properties{{Property("seconds", INTEGER, "8"), Property("seconds", INTEGER, "9"),
                               Property("wakes", ENUM, "3"), Property("isRunning", BOOL, "7"),
                               Property("health", INTEGER, "99"),
                               Property("tone", STRING, "\"low\"", PropertyContext::NONE)}};
    auto* tile = board.BoardRenderer()->SpawnSpecificTile(TileType::ROTATOR, TileColorType::None, &properties);
    auto& made = dynamic_cast<Alarm&>(*tile);
    EXPECT_EQ(made.seconds, 9);
    EXPECT_EQ(made.wakes, TileType::SPECIAL_COLUMN);
    EXPECT_TRUE(made.isRunning);
    EXPECT_EQ(made.health, 1);
    EXPECT_TRUE(log.HasPart(".health: there is no such member"));
    log.lines.clear();
    EXPECT_EQ(made.PropertiesData.GetValue<std::string>("tone"), "low");
    EXPECT_EQ(made.PropertiesData.GetPropertyData("seconds"), nullptr);
    EXPECT_TRUE(made.PropertiesData.GetValue("seconds").IsNothing());
}

class LoudAlarm : public Alarm {};
struct AlarmProperties : IRuleEntryProperties {
    std::vector<PropertyData> GetProperties(const DefaultTile& tile) const override {
        return {Property("seconds", INTEGER, std::to_string(dynamic_cast<const Alarm&>(tile).seconds))};
    }
};
const TypeTable descriptions{Type::Of<LoudAlarm, Alarm>("Test.LoudAlarm"),
                             Type::Of<AlarmProperties, IRuleEntryProperties>("Test.AlarmProperties").Serving<Alarm>()};

TEST(OfferedProperties, AreThoseOfTheNearestClassThatIsDescribed) {
    EXPECT_EQ(RuleEntryPropertiesProvider::GetProperties(LoudAlarm()).value().at(0).GetValue<int>(), 5);
    EXPECT_FALSE(RuleEntryPropertiesProvider::GetProperties(BH_DefaultTile()));
}

}    // namespace
}    // namespace game
