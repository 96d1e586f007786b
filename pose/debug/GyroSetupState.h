#pragma once

#include <glm/glm.hpp>

class Transform;

enum class GyroSetupInstructionType {
    None,
    TiltUp,
    TiltDown,
    GoodAngle,
};

// How the phone stands.
class GyroSetupState {
public:
    glm::vec3 gravity {0};       // in g, by the phone's own axes
    glm::vec3 phoneYInWorld {0}; // where its upper edge points
    float yAngle = 0;            // degrees from upright
    bool isTiltedUp = false;     // it leans back
    bool isGoodTilt = false;
    bool isGoodTiltSmoothed = false; // lately, most of the time
    float minYAngle = 0;             // of a good tilt
    float maxYAngle = 0;

    GyroSetupInstructionType ComputeGyroSetupInstructionType() const;
    void RotatePhoneToMatchWorldPhone(Transform& phone) const;
};
