#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Animator;

// Shows the splash for a while, fades it out and goes on to the next scene.
class SplashVideo : public Component {
public:
    // Set by the scene
    float waitSeconds = 3.2f;
    Ref<Animator> animator; // knows the trigger "FadeOut", and calls OnFadeOutComplete

    static void OnFadeOutComplete();

protected:
    void OnStart() override;

private:
    Task<void> FadeOutLater();
};
