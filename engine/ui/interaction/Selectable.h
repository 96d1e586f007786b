#pragma once

#include "engine/ui/Look.h"
#include "engine/ui/interaction/PointerTarget.h"

#include <optional>

class Drawing;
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
    Look,      // grows and gets a ring when selected, shrinks and darkens when pressed, pales when disabled
    ColorTint, // the target graphic fades to one of `colors`
};

enum class SelectableState { Normal, Highlighted, Pressed, Selected, Disabled };

// What can be selected and pressed: buttons, toggles, sliders, fields.
class Selectable : public PointerTarget {
public:
    Selectable();

    bool isInteractable = true;
    bool CanBeUsed() const; // the groups around us agree

    Transition transition = Transition::Look;
    bool growsWhenSelected = true;
    float disabledOpacity = Look::disabledOpacity;
    StateColors colors;
    Ref<Graphic> targetGraphic; // shows the state; the one on the same object if there is none

    Event<> selected; // became the one selection
    Event<> deselected;

    SelectableState state() const;
    std::optional<SelectableState> pinnedState; // for pages that show all states side by side
    UIRectangle& rectangle() const;

    // What a tap does, or Return while it is selected.
    virtual void Activate() {}
    // An arrow key while it is selected. False lets the selection move on.
    virtual bool HandleArrow(glm::ivec2 /*direction*/) { return false; }

    void PressByKey();
    float shownOpacity() const;
    float shownScale() const; // from the middle
    bool ShowsFocusOn(Graphic& graphic) const;
    void DrawFocus(Drawing& drawing, const glm::mat4& transform, const Graphic& graphic) const;

protected:
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    void Press();
    Ref<Graphic> Target() const;
    void ShowState(SelectableState state);

    bool isPointerInside_ = false;
    bool isPointerDown_ = false;
    float keyPressSeconds_ = 0;                            // still to be seen
    SelectableState shownState_ = SelectableState::Normal; // by the target graphic's tint
    float focus_ = 0;                                      // on the way from 0 to 1
    float press_ = 0;
};
