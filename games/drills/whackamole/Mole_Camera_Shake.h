#pragma once

#include "engine/render/ScreenEffects.h"
#include "engine/scene/Component.h"

namespace WhackAMole {

// Shakes the picture when it appears.
class Mole_Camera_Shake : public Component {
protected:
    void OnStart() override { ScreenEffects::Current().Shake(0.1f); }
};

} // namespace WhackAMole
