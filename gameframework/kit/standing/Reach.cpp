#include "gameframework/kit/standing/Reach.h"

#include "gameframework/kit/standing/ApparentDistance.h"

#include <algorithm>

constexpr double usualDistance = 3.1;
constexpr double most = 1.3;           // beyond that, things would leave the picture
constexpr float shoulderHeight = 1.2f; // where the picture is 2 high

void Reach::Add(const Pose& pose, float frameHeight) {
    if (const float distance = ApparentDistance(pose, frameHeight); distance > 0)
        distance_.Add(distance);
}

float Reach::Size() const { return distance_.value > 0 ? float(usualDistance / distance_.value) : 0; }

glm::vec3 Reach::Place(const glm::vec3& usual, float middle) const {
    if (distance_.value == 0)
        return usual;
    const auto scale = float(std::clamp(usualDistance / distance_.value, 1.0, most));
    const glm::vec3 shoulders(middle, shoulderHeight, usual.z);
    return shoulders + scale * (usual - shoulders);
}

float Reach::Run(float usual) const {
    return distance_.value > usualDistance ? usual * float(usualDistance / distance_.value) : usual;
}
