#include "LocalRemoteCalendar.h"

namespace platform {

Texts PublishedCalendar(engine::DateTime today) {
    using engine::DateTime;
    using engine::TimeSpan;
    Texts values{{"LevelQuestEventEnabled", "true"},
                 {"ForcedBlastinessEnabled", "false"},    // each level's file says how easily its tiles match
                 {"RoadMapLevelRequired", "24"},          // the micro-quests begin before it, at 20
                 {"RoadMapPrizesIndex", R"({"BundleIndexes":[1,2,3,4,5,6]})"}};
    auto publishWindow = [&](const std::string& name, DateTime start, DateTime next) {
        values[name + "StartDate"] = start.ToText();
        values[name + "EndDate"] = (next - TimeSpan::FromSeconds(1)).ToText();
    };
    int year = today.Year(), month = today.Month();

    publishWindow("WaglyPassLiveOp", DateTime::Of(year, month, 1), DateTime::Of(year + month / 12, month % 12 + 1, 1));
    values["WaglyPassLiveOpDog"] = month % 2 ? "1" : "2";

    constexpr auto fortnight = TimeSpan::FromDays(14);
    DateTime monday{today.ticks - today.ticks % fortnight.ticks};    // year 1 began on one
    publishWindow("RoadMapLiveOp", monday, monday + fortnight);

    // Answers whether the published window is the month's second one.
    auto publishTwiceAMonth = [&](const std::string& name, int firstDay, int secondDay, int days) {
        bool isSecond = today.Day() >= firstDay + days;
        auto start = DateTime::Of(year, month, isSecond ? secondDay : firstDay);
        publishWindow(name, start, start + TimeSpan::FromDays(days));
        return isSecond;
    };
    values["LiveOpOfferBundlePos"] = publishTwiceAMonth("LiveOpOffer", 8, 22, 4) ? "1" : "0";
    values["ShopSalesDiscount"] = publishTwiceAMonth("ShopSales", 13, 26, 3) ? "50" : "30";
    return values;
}

}    // namespace platform
