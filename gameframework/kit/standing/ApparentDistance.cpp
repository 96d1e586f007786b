#include "gameframework/kit/standing/ApparentDistance.h"

#include "pose/body/Pose.h"

constexpr float metersPerInch = 0.0254f;
constexpr float usualViewHeight = 0.82f; // metres that a webcam sees from top to bottom, at a distance of one
constexpr float limbScale =
    0.92f; // limbs look so much shorter than they are: nobody holds them quite straight

float ApparentDistance(const Pose& pose, float frameHeight) {
    if (pose.pixelsPerInch <= 0)
        return 0;
    return frameHeight / float(pose.pixelsPerInch) * metersPerInch * limbScale / usualViewHeight;
}
