#pragma once

#include "gameframework/demo/DemoPlayerBase.h"

class HittableTarget;

// Plays the drills whose targets have numbers: the lowest one if it is the player's own, and bonus targets
// last. As people do, it leaves a hand where it has hit for a moment, and then lets it hang.
class CountingDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    bool IsOwn(const HittableTarget& target) const;

    double lastReach_ = 0; // in real seconds
};
