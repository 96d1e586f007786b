#pragma once

#include "engine/camera/virtualplayer/Eased.h"

namespace virtualplayer {

// How high the hips are in a jump: a dip of the knees, a parabola, and a landing that a spring absorbs.
class Jumps {
public:
    void Jump(float height); // in metres; ignored until the last jump has landed
    void KeepHopping(float perMinute);

    void Step(float seconds);

    bool isJumping() const { return time_ < dipSeconds_ + flightSeconds_; }
    float Height() const; // below zero while the knees are bent

private:
    float TakeOffSpeed() const;
    void HopIfDue(float seconds);

    float time_ = 1000; // since the dip began
    float dipSeconds_ = 1;
    float flightSeconds_ = 0;
    float hopSeconds_ = 0; // from one hop to the next; 0: no hopping
    Eased<float> landing_;
};

} // namespace virtualplayer
