/*
 * Converts metres to pixels at the player's distance, using a moving average of the scale that
 * added poses report.
 */
#include "games/drills/kit/DistanceMeter.h"

#include "pose/body/Pose.h"

constexpr float inchesPerMeter = 39.37f;

void DistanceMeter::Add(const Pose& pose, float frameWidth) {
    if (pose.pixelsPerInch <= 0)
        return;
    pixelsPerInch_.Add(pose.pixelsPerInch);
    frameWidth_ = frameWidth;
}

float DistanceMeter::InPixels(float meters) const {
    return meters * inchesPerMeter * float(pixelsPerInch_.value);
}
