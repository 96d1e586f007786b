/*
 * Scrolls a list so that its newly selected button can be seen. Selection triggers a check one
 * frame later, which scrolls only if the button is still selected, its controller is enabled and
 * the button is not already fully in view.
 */
#include "foundation/ui/AutoScrollOnSelect.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/ui/widgets/ScrollView.h"
#include "foundation/ui/KeyboardController.h"

static constexpr float scrollSeconds = 0.5f;

void AutoScrollOnSelect::OnCreated() {
    const Ref<Selectable> button = object().Find<Selectable>();
    // In the next frame, for a new list has not been laid out yet.
    button->selected.Subscribe(*this, [this] { CallAfter(0, [this] { ScrollIntoView(); }); });
}

static bool IsInside(const UIRectangle& element, const UIRectangle& view) {
    constexpr float tolerance = 0.5f;
    // Corner 0 serves as the lower left and corner 2 as the upper right. The tolerance absorbs
    // rounding: an edge at 99.8 against a view that starts at 100 still counts as inside.
    const auto inner = element.worldCorners();
    const auto outer = view.worldCorners();
    return inner[0].x > outer[0].x - tolerance && inner[0].y > outer[0].y - tolerance
        && inner[2].x < outer[2].x + tolerance && inner[2].y < outer[2].y + tolerance;
}

void AutoScrollOnSelect::ScrollIntoView() {
    // Things may have changed during the wait: the selection may have moved on, or the controller
    // may have let go of this button.
    const bool isStillSelected = SelectedObject() == Ref<SceneObject>(object());
    if (!isStillSelected || !keyboardController || !keyboardController->IsEnabled())
        return;
    const Ref<ScrollView> view = keyboardController->scrollRect;
    if (!view || !view->content)
        return Log(LogLevel::Line,
            "Cannot auto scroll without setting ScrollRect and ContentPanel in KeyboardController");
    const UIRectangle& element = UIRectangle::On(object());
    if (!IsInside(element, view->rectangle()))
        view->ScrollTo(element, keyboardController->scrollPadding, scrollSeconds);
}
