#pragma once

#include "engine/input/Keys.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

// At every press of A, its test object jumps away and glides back.
class TweenTestManager : public Component {
public:
    Ref<SceneObject> testObject; // set by the scene

    void Animate1() {
        Animate(PositionOf(*testObject), {300, 300, 0}, {.seconds = 1, .to = TweenTo::FromChange});
    }

protected:
    void OnFrame() override {
        if (WentDown(Key::A))
            Animate1();
    }
};
