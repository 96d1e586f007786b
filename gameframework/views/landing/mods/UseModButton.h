#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Button.h"

// Tints the button on its object by whether its mod is in use.
class UseModButton : public Component {
public:
    void SetButtonColor(bool isInUse) {
        const Ref<Button> button = object().Find<Button>();
        if (!button)
            return;
        StateColors& colors = button->colors;
        colors.normal = colors.highlighted = colors.pressed = colors.selected =
            isInUse ? Color {0, 1, 0, 1} : white;
    }
};
