#include "OfferTexts.h"

#include "data/Engine.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"

namespace game {

std::string OfferCountdownText(TimeSpan remaining) {
    auto days = remaining.Days() > 0 ? Format("{0}d ", remaining.Days()) : "";
    return days + Format("{0}:{1:D2}:{2:D2}", remaining.Hours(), remaining.Minutes(), remaining.Seconds());
}

std::string DiscountText(double percent, const std::string& discountLocKey) {
    return ToUpper(Format("{0}% {1}", percent, Translate(discountLocKey)));
}

}    // namespace game
