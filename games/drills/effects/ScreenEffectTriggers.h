#pragma once

#include "engine/render/ScreenEffects.h"
#include "engine/scene/Component.h"

// Put on an object, each of these does something to the whole picture when that object appears.

class accelarationAnimation : public Component {
protected:
    void OnStart() override { ScreenEffects::Current().ChromaticAberration(5); }
};

class accelarationAnimationLevel2 : public accelarationAnimation {};

class cameraFilterFail : public Component {
protected:
    void OnStart() override { ScreenEffects::Current().Flash({1, 0, 0, 1}, 0.5f); }
};

class flyVision : public Component {
protected:
    void OnStart() override { ScreenEffects::Current().Shake(60, 20, 0.3f); }
};

class boom_camera_effects1 : public Component {
protected:
    void OnStart() override {
        ScreenEffects::Current().Shake();
        ScreenEffects::Current().Flash(white, 0.2f);
    }
};

class CameraShockWaveEffect : public Component {
protected:
    void OnStart() override { ScreenEffects::Current().Shockwave(); }
};

// These two do it at every activation.

class CameraEffectPerfect : public Component {
protected:
    void OnEnabled() override { ScreenEffects::Current().Flash(Color::Bytes(255, 235, 4), 1); }
};

class CameraEffectTooLate : public Component {
protected:
    void OnEnabled() override { ScreenEffects::Current().Flash(black, 1); }
};
