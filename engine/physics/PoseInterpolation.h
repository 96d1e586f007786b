#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include <optional>

class Transform;

// Physics steps 50 times a second, the screen shows 60 pictures or more: drawn where it truly is, a body in
// even motion would judder. So it is drawn between its last poses (fixed time step with interpolation), and
// its true pose is put back when the frame is over.
//
// A pose is x, y and the angle in degrees.
class PoseInterpolation {
public:
    void AddStep(const glm::vec3& movement);
    // A body that is put somewhere else by hand has not travelled there.
    void ForgetMovement(const glm::bvec3& parts);

    // `stepsBack` is from 0 to 2.
    void Show(Transform& transform, float stepsBack);
    void PutBack(Transform& transform); // what has been set by hand meanwhile stays

private:
    struct LocalPose {
        glm::vec3 position;
        glm::quat rotation;
    };
    struct Shown {
        LocalPose real;
        LocalPose drawn;
    };

    glm::vec3 lastMovement_ {0};
    glm::vec3 movementBefore_ {0};
    std::optional<Shown> shown_;
};
