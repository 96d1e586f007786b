#pragma once

#include "engine/render/Color.h"
#include "engine/ui/PointerTarget.h"

class Graphic;
class UIRectangle;

// The colours of an element by its state.
struct StateColors {
    Color normal;
    Color highlighted {0.96f, 0.96f, 0.96f};
    Color pressed {0.78f, 0.78f, 0.78f};
    Color selected {0.96f, 0.96f, 0.96f};
    Color disabled {0.78f, 0.78f, 0.78f, 0.5f};
    float multiplier = 1;
    float fadeSeconds = 0.1f;
};

enum class Transition {
    None,
    Look,      // grows with a ring when selected, shrinks when pressed, pales when disabled
    ColorTint, // the target graphic fades to one of `colors`
};

enum class SelectableState { Normal, Highlighted, Pressed, Selected, Disabled };

// What can be selected and pressed: buttons, toggles, sliders, fields.
class Selectable : public PointerTarget {
public:
    // Our own flag, and whether the groups around us agree.
    bool isInteractable() const { return isInteractable_; }
    void SetInteractable(bool isInteractable) { isInteractable_ = isInteractable; }
    bool IsInteractable() const;

    Transition transition = Transition::Look;
    StateColors colors;
    Ref<Graphic> targetGraphic; // the one on the same object if there is none

    Event<> selected; // became the one selection
    Event<> deselected;

    SelectableState state() const;
    UIRectangle& rectangle() const;

private:
    bool isInteractable_ = true;
};
