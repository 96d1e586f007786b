/*
 * Turns the pointer events of its base class into its own, adding the time since the press.
 * OnPointerDown notes the time, sets isBeingPressed_ and plans a check after
 * superLongPressDuration. A release or a tap clears the flag, and the check raises
 * SuperLongPressed only if it finds the flag set.
 */
#include "games/rhythm/ui/EventCaptureButton.h"

#include "engine/core/Time.h"

namespace Rhythm {

void EventCaptureButton::OnCreated() {
    pressed.Subscribe(*this, [this](const PointerEvent& event) { OnPointerDown(event); });
    released.Subscribe(*this, [this](const PointerEvent& event) { OnPointerUp(event); });
    tapped.Subscribe(*this, [this](const PointerEvent& event) { OnPointerClick(event); });
}

void EventCaptureButton::OnPointerDown(const PointerEvent& event) {
    lastDownTime_ = Now().physicsSeconds();
    isBeingPressed_ = true;
    PointerDown.Raise(event);
    CallAfter(superLongPressDuration, [this] { CheckSuperLongPress(); });
}

void EventCaptureButton::OnPointerUp(const PointerEvent& event) {
    isBeingPressed_ = false;
    PointerUp.Raise(event);
}

void EventCaptureButton::OnPointerClick(const PointerEvent& event) {
    isBeingPressed_ = false;
    // Subtracted as doubles and narrowed afterwards, so a large clock value costs no precision.
    PointerClicked.Raise(event, float(Now().physicsSeconds() - lastDownTime_));
}

void EventCaptureButton::CheckSuperLongPress() {
    if (isBeingPressed_)
        SuperLongPressed.Raise();
}

} // namespace Rhythm
