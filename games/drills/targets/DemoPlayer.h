#pragma once

#include "gameframework/demo/DemoPlayerBase.h"

class HittableTarget;

// Plays the drills that have targets to hit with a hand.
class DemoPlayer : public DemoPlayerBase {
public:
    float secondsToHesitate = 0; // on top of the time to react

protected:
    void Play() override;
    virtual void Strike(glm::vec2 position) { Reach(position); }

private:
    Ref<HittableTarget> NextTarget() const;
};
