/*
 * Sets a switch from sticks that touch the bar or from pointer presses, and shows its state.
 * Changes made here go through the ToggleState and end in Refresh, which redraws from the combined
 * state.
 */
#include "games/rhythm/notes/TouchBar.h"

#include "engine/input/Pointer.h"
#include "engine/physics/Collider.h"
#include "engine/render/Color.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/interaction/PointerTarget.h"

namespace Rhythm {

void TouchBar::OnStart() {
    if (const Ref<Collider> trigger = object().Find<Collider>()) {
        trigger->triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) { Touch(other, true); });
        // Repeats the press while the stick is inside, so a switch turned off by a hit comes on
        // again.
        trigger->triggerStayed.Subscribe(*this, [this](const Ref<Collider>& other) { Touch(other, true); });
        trigger->triggerExited.Subscribe(*this, [this](const Ref<Collider>& other) { Touch(other, false); });
    }
    pressed.Subscribe(*this, [this](const PointerEvent&) {
        if (toggleState->IsOn())
            Deactivate();
        else
            Activate();
    });
    // Starts switched off, with the look to match.
    Deactivate();
}

void TouchBar::Touch(const Ref<Collider>& other, bool isInside) {
    if (!toggleState || !other || !IsValidStick(*other)) // exits are also told while the scene goes
        return;
    toggleState->isOn = isInside;
    Refresh();
}

bool TouchBar::IsValidStick(const Collider& collider) const {
    // Tags must match exactly; with an empty list no stick counts.
    return std::find(validStickTags.begin(), validStickTags.end(), collider.object().tag)
        != validStickTags.end();
}

void TouchBar::Activate() {
    toggleState->TurnOn();
    Refresh();
}

void TouchBar::Deactivate() {
    toggleState->TurnOff();
    Refresh();
}

void TouchBar::SetAlwaysActivated(bool isAlwaysActivated) {
    // Kept apart from the player's own state, which counts again once this is lifted.
    toggleState->SetAlwaysOn(isAlwaysActivated);
    Refresh();
}

void TouchBar::SetIgnoreUserTouch(bool ignoresTouch) {
    // Hides touches without erasing them, and doesn't override SetAlwaysActivated.
    toggleState->SetIgnoreOriginalValue(ignoresTouch);
    Refresh();
}

void TouchBar::Refresh() {
    // Asks IsOn() rather than isOn, so that both overrides show.
    const bool isOn = toggleState->IsOn();
    const Color& tint = isOn ? onTintColor : offTintColor;
    if (lineRenderer)
        lineRenderer->SetColor(tint);
    if (spriteRenderer)
        spriteRenderer->color = tint;
    if (hoverGraphic)
        hoverGraphic->SetEnabled(isOn);
    // Refresh runs again and again while a stick stays inside, so a playing effect is left alone.
    if (hoverEffect && !isOn)
        hoverEffect->Stop();
    else if (hoverEffect && !hoverEffect->IsPlaying())
        hoverEffect->Play();
}

} // namespace Rhythm
