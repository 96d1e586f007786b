#pragma once

#include "gameframework/demo/DemoPlayerBase.h"

class HittableTarget;

// Plays the drills whose targets have numbers: the lowest one if it is the player's own, and bonus targets
// last.
class CountingDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    bool IsOwn(const HittableTarget& target) const;
};
