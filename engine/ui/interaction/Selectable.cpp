#include "engine/ui/interaction/Selectable.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "engine/render/Drawing.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Look.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/Selection.h"

#include <algorithm>

Selectable::Selectable() {
    entered.Subscribe(*this, [this](const PointerEvent&) { isPointerInside_ = true; });
    left.Subscribe(*this, [this](const PointerEvent&) { isPointerInside_ = false; });
    released.Subscribe(*this, [this](const PointerEvent&) { isPointerDown_ = false; });
    pressed.Subscribe(*this, [this](const PointerEvent& event) {
        if (event.button == PointerButton::Left)
            isPointerDown_ = true;
    });
    tapped.Subscribe(*this, [this](const PointerEvent& event) {
        if (event.button == PointerButton::Left && CanBeUsed())
            Press();
    });
}

UIRectangle& Selectable::rectangle() const { return UIRectangle::On(object()); }

bool Selectable::CanBeUsed() const {
    if (!isInteractable)
        return false;
    for (const SceneObject* parent = &object(); parent; parent = parent->parent())
        if (const Ref<GroupOpacity> group = parent->Find<GroupOpacity>(); group && !group->isInteractable)
            return false;
    return true;
}

SelectableState Selectable::state() const {
    if (pinnedState)
        return *pinnedState;
    if (!CanBeUsed())
        return SelectableState::Disabled;
    if ((isPointerInside_ && isPointerDown_) || keyPressSeconds_ > 0)
        return SelectableState::Pressed;
    if (isPointerInside_)
        return SelectableState::Highlighted;
    if (SelectedObject() == Ref<SceneObject>(object()))
        return SelectableState::Selected;
    return SelectableState::Normal;
}

void Selectable::Press() {
    PlaySound(Sound(Look::pressSound));
    Activate();
}

void Selectable::PressByKey() {
    keyPressSeconds_ = 2 * Look::pressSeconds;
    Press();
}

void Selectable::OnDisabled() {
    isPointerInside_ = isPointerDown_ = false;
    keyPressSeconds_ = 0;
    Interface::Current().FollowSelection();
}

Ref<Graphic> Selectable::Target() const { return targetGraphic ? targetGraphic : object().Find<Graphic>(); }

static float Approach(float value, bool isOn, float seconds) {
    const float step = Now().unscaledFrameSeconds() / seconds;
    return std::clamp(value + (isOn ? step : -step), 0.0f, 1.0f);
}

void Selectable::OnLateFrame() {
    const SelectableState present = state();
    keyPressSeconds_ = std::max(0.0f, keyPressSeconds_ - Now().unscaledFrameSeconds());
    if (present != std::exchange(shownState_, present))
        ShowState(present);
    if (transition != Transition::Look)
        return;

    const bool isSelected = SelectedObject() == Ref<SceneObject>(object()) && IsFocusVisible();
    const bool isFocused = pinnedState ? present == SelectableState::Selected : isSelected;
    focus_ = Approach(focus_, isFocused && present != SelectableState::Disabled, Look::focusSeconds);
    press_ = Approach(press_, present == SelectableState::Pressed, Look::pressSeconds);
}

void Selectable::ShowState(SelectableState state) {
    const Ref<Graphic> graphic = Target();
    if (!graphic || transition == Transition::None)
        return;
    if (transition == Transition::Look) {
        float light = 1;
        if (state == SelectableState::Pressed)
            light -= Look::pressedDarkening;
        else if (state == SelectableState::Highlighted) // under the mouse
            light -= Look::pressedDarkening * 0.6f;
        graphic->CrossFadeColor({light, light, light}, Look::pressSeconds);
        return;
    }
    const Color byState[] {
        colors.normal, colors.highlighted, colors.pressed, colors.selected, colors.disabled};
    Color shown = byState[int(state)];
    shown = {shown.red * colors.multiplier, shown.green * colors.multiplier, shown.blue * colors.multiplier,
        shown.alpha * colors.multiplier};
    graphic->CrossFadeColor(shown, colors.fadeSeconds);
}

float Selectable::shownScale() const {
    return (growsWhenSelected ? glm::mix(1.0f, Look::focusedScale, focus_) : 1)
        * glm::mix(1.0f, Look::pressedScale, press_);
}

float Selectable::shownOpacity() const {
    return transition == Transition::Look && shownState_ == SelectableState::Disabled ? disabledOpacity : 1;
}

// On a white panel the ring is ink and its gap white; everywhere else it is the other way round.
static bool StandsOnWhite(const SceneObject& object) {
    for (const SceneObject* parent = object.parent(); parent; parent = parent->parent())
        if (const Ref<ShapeImage> shape = parent->Find<ShapeImage>(); shape && shape->color.alpha > 0.5f)
            return shape->color == white;
    return false;
}

bool Selectable::ShowsFocusOn(Graphic& graphic) const {
    return focus_ > 0 && Target() == Ref<Graphic>(graphic);
}

void Selectable::DrawFocus(Drawing& drawing, const glm::mat4& transform, const Graphic& graphic) const {
    const auto* shape = dynamic_cast<const ShapeImage*>(&graphic);
    const float cornerRadius = shape ? shape->look.cornerRadius : 0;
    const Rect area = graphic.rectangle().localArea();
    const bool isOnWhite = StandsOnWhite(object());
    const Drawing::Opacity fading(drawing, focus_);

    constexpr float ring = Look::focusGap + Look::focusRingWidth;
    drawing.DrawShape(transform, area.Grown(ring),
        {.color = transparent, .cornerRadius = cornerRadius + ring, .shadow = Look::shadow});
    drawing.DrawShape(transform, area,
        {.color = transparent,
            .cornerRadius = cornerRadius,
            .outline = Look::focusRingWidth,
            .outlineColor = isOnWhite ? Look::ink : white,
            .outlineGap = Look::focusGap,
            .gapColor = isOnWhite ? white : Look::ink});
}
