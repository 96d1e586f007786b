#pragma once

#include "engine/scene/Component.h"

namespace Rhythm {

// The switch between what the player does and the notes that wait for it.
class ToggleState : public Component {
public:
    bool isOn = false;                // by the player
    bool alwaysOn = false;            // by a tutorial
    bool ignoreOriginalValue = false; // the player doesn't count

    void TurnOn() { isOn = true; }
    void TurnOff() { isOn = false; }
    void SetAlwaysOn(bool value) { alwaysOn = value; }
    void SetIgnoreOriginalValue(bool value) { ignoreOriginalValue = value; }
    bool IsOn() const { return alwaysOn || (isOn && !ignoreOriginalValue); }
};

} // namespace Rhythm
