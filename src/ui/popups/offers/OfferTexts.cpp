#include "OfferTexts.h"

#include "data/Engine.h"
#include "engine/base/Strings.h"
#include "engine/base/Translations.h"

namespace game {

std::string DiscountText(double percent, const std::string& discountLocKey) {
    return ToUpper(Format("{0}% {1}", percent, Translate(discountLocKey)));
}

}    // namespace game
