#pragma once

#include "gameframework/kit/MovingAverage.h"

class Pose;

// Tells how far from the camera a player stands, by how many metres the camera sees there from side to side.
class DistanceMeter {
public:
    void Add(const Pose& pose, float frameWidth); // a pose of unknown scale is passed over

    bool IsKnown() const { return pixelsPerInch_.value > 0; }
    float InPixels(float meters) const; // where the player stands; 0 while that is not known
    bool Sees(float meters) const { return IsKnown() && frameWidth_ >= InPixels(meters); }

private:
    MovingAverage pixelsPerInch_ {16};
    float frameWidth_ = 0;
};
