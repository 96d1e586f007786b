#pragma once

#include "engine/render/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

class Graphic;
enum class SelectableState;

// Gives several graphics the colours of the button on the same object, which itself tints only one.
class TintMultipleSelectableTargetGraphic : public Component {
public:
    std::vector<Ref<Graphic>> targetGraphics; // set by the scene

protected:
    void OnStart() override;
    void OnLateFrame() override;

private:
    void ShowState();

    SelectableState shownState_ {};
};
