#include "gameframework/kit/standing/Reach.h"

#include "gameframework/kit/standing/ApparentDistance.h"

#include <algorithm>

constexpr double usualDistance = 3.1;
constexpr float most = 1.3f;           // beyond that, things would leave the picture
constexpr float shoulderHeight = 1.2f; // where the picture is 2 high

void Reach::Add(const Pose& pose, float frameHeight) {
    if (const float distance = ApparentDistance(pose, frameHeight); distance > 0)
        distance_.Add(distance);
}

float Reach::Size() const { return distance_.value > 0 ? float(usualDistance / distance_.value) : 0; }

glm::vec3 Reach::Place(const glm::vec3& usual, float middle) const {
    const float scale = std::clamp(Size(), 1.0f, most); // 1 as long as nobody was seen
    const glm::vec3 shoulders(middle, shoulderHeight, usual.z);
    return shoulders + scale * (usual - shoulders);
}

float Reach::Run(float usual) const { return Size() > 0 ? usual * std::min(Size(), 1.0f) : usual; }
