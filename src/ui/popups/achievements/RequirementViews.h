#pragma once

#include "data/SetupSchematics.h"
#include "engine/scene/SceneObject.h"

namespace game {

class LatePicture;

// Something that an achievement asks for, ticked when the yard has it.
class BaseRequirementView : public Component {
public:
    virtual void Initialize(const SetupSchematics::Requirement& requirement);

    Ref<LatePicture> image;
    Ref<SceneObject> check;
};

// Shows a required product.
class RequiredItemSchematicRowView : public BaseRequirementView {
public:
    void Initialize(const SetupSchematics::Requirement& requirement) override;
};

// Shows a required breed.
class RequiredDogSchematicRowView : public BaseRequirementView {
public:
    void Initialize(const SetupSchematics::Requirement& requirement) override;
};

struct RequirementByType {
    RequirementType requirementType{};
    Ref<BaseRequirementView> baseRequirementView;    // the template
};

struct RequirementByTypeList {
    const BaseRequirementView* GetRequirementView(RequirementType type) const;    // or null

    std::vector<RequirementByType> requirementsList;
};

}    // namespace game
