#pragma once

#include "gameframework/demo/DemoPlayerBase.h"

class HittableTarget;

// Plays the drills that have targets to hit with a hand.
class DemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    Ref<HittableTarget> NextTarget() const;
};
