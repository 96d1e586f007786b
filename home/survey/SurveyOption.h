#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class Label;
class ShapeImage;

// One answer of a SelectionQuestion, on its button.
class SurveyOption : public Component {
public:
    // Set by the template; image and text may be missing
    std::string value;
    Ref<ShapeImage> buttonImage; // its outline is the button's border
    Ref<Label> buttonText;

    ReactiveProperty<bool> isSelected;

    void DidSelectOption(); // selects or deselects it, and tells its question

protected:
    void OnCreated() override;

private:
    void ShowSelection(bool isShown);
};
