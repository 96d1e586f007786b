/*
 * Turns a measured tilt into advice for the player and into the rotation of a drawn phone.
 */
#include "pose/debug/GyroSetupState.h"

#include "engine/core/Rotation.h"
#include "engine/scene/Transform.h"

GyroSetupInstructionType GyroSetupState::ComputeGyroSetupInstructionType() const {
    if (isGoodTilt)
        return GyroSetupInstructionType::GoodAngle;
    if (isTiltedUp && yAngle > maxYAngle)
        return GyroSetupInstructionType::TiltDown;
    // A phone that doesn't lean back ends here whatever its angle: 15 degrees forward still means
    // TiltUp.
    if (yAngle < minYAngle || !isTiltedUp)
        return GyroSetupInstructionType::TiltUp;
    return GyroSetupInstructionType::None; // the sensor says nothing sensible
}

void GyroSetupState::RotatePhoneToMatchWorldPhone(Transform& phone) const {
    phone.SetLocalRotation(RotationBetween({0, 1, 0}, phoneYInWorld));
}
