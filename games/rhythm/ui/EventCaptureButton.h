#pragma once

#include "engine/async/Event.h"
#include "engine/ui/interaction/PointerTarget.h"

namespace Rhythm {

// A pressable area that tells how long each press lasted, and when one lasts very long.
class EventCaptureButton : public PointerTarget {
public:
    float superLongPressDuration = 3;

    Event<PointerEvent, float> PointerClicked; // with the seconds since the press
    Event<PointerEvent> PointerDown;
    Event<PointerEvent> PointerUp;
    Event<> SuperLongPressed;

protected:
    void OnCreated() override;

private:
    void OnPointerDown(const PointerEvent& event);
    void OnPointerUp(const PointerEvent& event);
    void OnPointerClick(const PointerEvent& event);
    void CheckSuperLongPress();

    double lastDownTime_ = 0;
    bool isBeingPressed_ = false;
};

} // namespace Rhythm
