#include "engine/scene/Transform.h"

#include "engine/core/Rotation.h"
#include "engine/scene/SceneObject.h"

// An object that has shrunk to nothing must find back to its place when it grows again.
static glm::vec3 DivideUnlessZero(const glm::vec3& value, const glm::vec3& divisor) {
    return {divisor.x == 0 ? 0 : value.x / divisor.x, divisor.y == 0 ? 0 : value.y / divisor.y,
        divisor.z == 0 ? 0 : value.z / divisor.z};
}

const Transform* Transform::Parent() const {
    const SceneObject* parent = object_.parent();
    return parent ? &parent->transform() : nullptr;
}

void Transform::SetLocalPosition(const glm::vec3& position) {
    localPosition_ = position;
    MarkAsMoved();
}

void Transform::SetLocalRotation(const glm::quat& rotation) {
    localRotation_ = rotation;
    MarkAsMoved();
}

void Transform::SetLocalScale(const glm::vec3& scale) {
    localScale_ = scale;
    MarkAsMoved();
}

float Transform::localAngle() const { return DegreesOf(localRotation_).z; }
float Transform::angle() const { return DegreesOf(rotation()).z; }
void Transform::SetLocalAngle(float degrees) { SetLocalRotation(RotationAboutZ(degrees)); }
void Transform::SetAngle(float degrees) { SetRotation(RotationAboutZ(degrees)); }

// Without a world matrix here there is none below: nobody can have one that is out of date.
void Transform::MarkAsMoved() {
    if (!isWorldMatrixValid_)
        return;
    ++version_;
    isWorldMatrixValid_ = false;
    for (const auto& child : object_.children())
        child->transform().MarkAsMoved();
}

const glm::mat4& Transform::worldMatrix() const {
    if (!isWorldMatrixValid_) {
        const glm::mat3 turned = glm::mat3_cast(localRotation_);
        worldMatrix_ = {glm::vec4(turned[0] * localScale_.x, 0), glm::vec4(turned[1] * localScale_.y, 0),
            glm::vec4(turned[2] * localScale_.z, 0), glm::vec4(localPosition_, 1)};
        if (const Transform* parent = Parent())
            worldMatrix_ = parent->worldMatrix() * worldMatrix_;
        isWorldMatrixValid_ = true;
    }
    return worldMatrix_;
}

unsigned Transform::version() const {
    worldMatrix(); // so that the next move is noticed
    return version_;
}

glm::vec3 Transform::position() const { return worldMatrix()[3]; }

glm::quat Transform::rotation() const {
    const Transform* parent = Parent();
    return parent ? parent->rotation() * localRotation_ : localRotation_;
}

glm::vec3 Transform::scale() const {
    const Transform* parent = Parent();
    return parent ? parent->scale() * localScale_ : localScale_;
}

void Transform::SetPosition(const glm::vec3& position) {
    const Transform* parent = Parent();
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

void Transform::SetRotation(const glm::quat& rotation) {
    const Transform* parent = Parent();
    SetLocalRotation(parent ? glm::inverse(parent->rotation()) * rotation : rotation);
}

void Transform::SetScale(const glm::vec3& scale) {
    const Transform* parent = Parent();
    SetLocalScale(parent ? DivideUnlessZero(scale, parent->scale()) : scale);
}

glm::vec3 Transform::ToWorld(const glm::vec3& localPoint) const {
    return worldMatrix() * glm::vec4(localPoint, 1);
}

glm::vec3 Transform::ToLocal(const glm::vec3& worldPoint) const {
    const Transform* parent = Parent();
    const glm::vec3 point = (parent ? parent->ToLocal(worldPoint) : worldPoint) - localPosition_;
    return DivideUnlessZero(glm::inverse(localRotation_) * point, localScale_);
}
