#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

class SceneObject;

// Where a scene object is: position, rotation and scale within its parent. World units, y up.
class Transform {
public:
    explicit Transform(SceneObject& object) : object_(object) {}
    Transform(const Transform&) = delete;
    Transform& operator=(const Transform&) = delete;

    SceneObject& object() const { return object_; }

    const glm::vec3& localPosition() const { return localPosition_; }
    const glm::quat& localRotation() const { return localRotation_; }
    const glm::vec3& localScale() const { return localScale_; }
    void SetLocalPosition(const glm::vec3& position);
    void SetLocalRotation(const glm::quat& rotation);
    void SetLocalScale(const glm::vec3& scale);

    // About the z axis, in degrees, counter-clockwise: all that a flat game turns.
    float localAngle() const;
    float angle() const;
    void SetLocalAngle(float degrees);
    void SetAngle(float degrees);

    glm::vec3 position() const;
    glm::quat rotation() const;
    glm::vec3 scale() const; // a parent that is turned and stretched makes it approximate
    void SetPosition(const glm::vec3& position);
    void SetRotation(const glm::quat& rotation);
    void SetScale(const glm::vec3& scale);

    glm::vec3 right() const { return rotation() * glm::vec3(1, 0, 0); }
    glm::vec3 up() const { return rotation() * glm::vec3(0, 1, 0); }
    glm::vec3 forward() const { return rotation() * glm::vec3(0, 0, 1); }

    glm::vec3 ToWorld(const glm::vec3& localPoint) const;
    glm::vec3 ToLocal(const glm::vec3& worldPoint) const;

    // From local to world coordinates. Kept until something above it moves.
    const glm::mat4& worldMatrix() const;

    // Another number whenever the world matrix has changed.
    unsigned version() const;

private:
    friend class SceneObject;

    const Transform* Parent() const;
    void MarkAsMoved();

    SceneObject& object_;
    glm::vec3 localPosition_ {0};
    glm::quat localRotation_ {1, 0, 0, 0};
    glm::vec3 localScale_ {1};
    mutable glm::mat4 worldMatrix_ {1};
    mutable bool isWorldMatrixValid_ = false;
    unsigned version_ = 0;
};
