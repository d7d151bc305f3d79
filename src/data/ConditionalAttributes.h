#pragma once

#include "data/EventTypes.h"
#include "data/RewardTypes.h"
#include "data/YardTypes.h"

#include <algorithm>
#include <string>
#include <vector>

namespace game {

// Marks a field of a record that an editor shows only while another field of the same record has the right value.
class ConditionalPropertyAttribute {
public:
    explicit ConditionalPropertyAttribute(std::string sourceField) : conditionalSourceField(std::move(sourceField)) {}
    virtual ~ConditionalPropertyAttribute() = default;

    virtual bool IsTrue(int number) const = 0;    // of an enumeration
    virtual bool IsTrue(bool value) const = 0;

    std::string conditionalSourceField;
};

class SwitchAttribute : public ConditionalPropertyAttribute {
public:
    SwitchAttribute(std::string sourceField, bool shown)
        : ConditionalPropertyAttribute(std::move(sourceField)),
          shown(shown) {}
    bool IsTrue(int) const override { return false; }
    bool IsTrue(bool value) const override { return value == shown; }

private:
    bool shown;
};

template<class Kind> class KindAttribute : public ConditionalPropertyAttribute {
public:
    KindAttribute(std::string sourceField, std::vector<Kind> shown)
        : ConditionalPropertyAttribute(std::move(sourceField)),
          shown(std::move(shown)) {}
    bool IsTrue(int number) const override { return std::ranges::count(shown, static_cast<Kind>(number)) > 0; }
    bool IsTrue(bool value) const override { return value; }

private:
    std::vector<Kind> shown;
};

struct HideBaseGraphicLayer : SwitchAttribute {
    explicit HideBaseGraphicLayer(bool shown) : SwitchAttribute("hideBaseGraphicLayer", shown) {}
};
struct InstantiateParticles : SwitchAttribute {
    explicit InstantiateParticles(bool shown) : SwitchAttribute("instantiateParticles", shown) {}
};
struct AchievementsUnlockTypeAttribute : KindAttribute<AchievementsUnlockType> {
    explicit AchievementsUnlockTypeAttribute(AchievementsUnlockType shown) : KindAttribute("unlockType", {shown}) {}
};
struct ProductReceivedTypeAttribute : KindAttribute<ProductReceivedType> {
    explicit ProductReceivedTypeAttribute(ProductReceivedType shown) : KindAttribute("productReceivedType", {shown}) {}
};
struct RequirementAttribute : KindAttribute<RequirementType> {
    explicit RequirementAttribute(RequirementType shown) : KindAttribute("requirementType", {shown}) {}
};
struct TimeRepeatAttribute : KindAttribute<TimeRepeat> {
    explicit TimeRepeatAttribute(TimeRepeat shown) : KindAttribute("repeatType", {shown}) {}
    explicit TimeRepeatAttribute(std::vector<TimeRepeat> shown) : KindAttribute("repeatType", std::move(shown)) {}
};

}    // namespace game
