#pragma once // not used by the application yet

#include "engine/render/ScreenEffects.h"
#include "engine/scene/Component.h"

// Lights up the whole picture when it appears.
class Hit_Camera_Effect : public Component {
protected:
    void OnStart() override { ScreenEffects::Current().Flash(white.WithAlpha(0.5f), 0.4f); }
};
