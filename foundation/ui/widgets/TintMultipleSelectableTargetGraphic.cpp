/*
 * Compares the button's state with the one last shown, late in each frame, and fades the graphics
 * only when it has changed.
 */
#include "foundation/ui/widgets/TintMultipleSelectableTargetGraphic.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/widgets/Button.h"

void TintMultipleSelectableTargetGraphic::OnStart() {
    // Shows the first state at once, since it may equal the initial shownState_ and then would not
    // count as a change.
    if (object().Find<Button>()->transition == Transition::ColorTint)
        return ShowState();
    Log(LogLevel::Line, "Only work for tint transition button");
    // Stops the late frames, so the graphics keep their own colours.
    SetEnabled(false);
}

void TintMultipleSelectableTargetGraphic::OnLateFrame() {
    if (object().Find<Button>()->state() != shownState_)
        ShowState();
}

void TintMultipleSelectableTargetGraphic::ShowState() {
    const Button& button = *object().Find<Button>();
    const StateColors& colors = button.colors;
    // The state's number is the index, so the order must be that of SelectableState.
    const Color byState[] {
        colors.normal, colors.highlighted, colors.pressed, colors.selected, colors.disabled};
    shownState_ = button.state();
    for (const Ref<Graphic>& graphic : targetGraphics)
        graphic->CrossFadeColor(byState[int(shownState_)], colors.fadeSeconds);
}
