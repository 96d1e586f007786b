#include "engine/physics/PoseInterpolation.h"

#include "engine/scene/Transform.h"

#include <algorithm>

void PoseInterpolation::AddStep(const glm::vec3& movement) {
    movementBefore_ = lastMovement_;
    lastMovement_ = movement;
}

void PoseInterpolation::ForgetMovement(const glm::bvec3& parts) {
    lastMovement_ = glm::mix(lastMovement_, glm::vec3(0), parts);
    movementBefore_ = glm::mix(movementBefore_, glm::vec3(0), parts);
}

void PoseInterpolation::Show(Transform& transform, float stepsBack) {
    const glm::vec3 back =
        lastMovement_ * std::min(stepsBack, 1.0f) + movementBefore_ * std::max(stepsBack - 1, 0.0f);
    if (back == glm::vec3(0))
        return;
    const LocalPose real {transform.localPosition(), transform.localRotation()};
    transform.SetPosition(transform.position() - glm::vec3(back.x, back.y, 0));
    if (back.z != 0)
        transform.SetAngle(transform.angle() - back.z);
    shown_ = Shown {real, {transform.localPosition(), transform.localRotation()}};
}

void PoseInterpolation::PutBack(Transform& transform) {
    if (!shown_)
        return;
    const glm::bvec3 isUntouched = glm::equal(transform.localPosition(), shown_->drawn.position);
    transform.SetLocalPosition(glm::mix(transform.localPosition(), shown_->real.position, isUntouched));
    if (transform.localRotation() == shown_->drawn.rotation)
        transform.SetLocalRotation(shown_->real.rotation);
    shown_.reset();
}
