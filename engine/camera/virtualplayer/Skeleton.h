#pragma once

#include "engine/camera/virtualplayer/Body.h"
#include "engine/camera/virtualplayer/Side.h"

#include <glm/glm.hpp>

#include <array>
#include <memory>
#include <vector>

namespace virtualplayer {

constexpr Bone OnSide(Side side, Bone ofLeft) {
    return side == Side::Left ? ofLeft : Bone(int(ofLeft) + int(Bone::RightCollar) - int(Bone::LeftCollar));
}

// How the player stands: what the limbs have to follow, in metres and radians.
struct Stance {
    glm::vec3 hips {};
    float heading = 0;  // of the whole body, towards +x
    float pitch = 0;    // of the whole body, forwards
    float bow = 0;      // of the spine, forwards
    float tilt = 0;     // towards +x
    float turn = 0;     // towards +x
    float headTilt = 0; // towards +x
    std::array<glm::vec3, 2> wrists {};
    std::array<glm::vec3, 2> ankles {};
    // Where they point, as seen by the upright body.
    std::array<glm::vec3, 2> elbows {glm::vec3(1, -0.8f, -0.3f), glm::vec3(-1, -0.8f, -0.3f)};
    std::array<glm::vec3, 2> knees {glm::vec3(0.3f, 0, 1), glm::vec3(-0.3f, 0, 1)};
    float toesDown = 0;
    float palmsDown = 0; // 1 lays the hands flat, pointing ahead
};

Stance Mix(const Stance& from, const Stance& to, float share);

// Turns a stance into a place and a turn for each bone.
class Skeleton {
public:
    explicit Skeleton(std::shared_ptr<const Body> body) : body_(std::move(body)) {}

    void Follow(const Stance& stance);

    glm::vec3 Joint(Bone bone) const { return joints_[std::size_t(bone)]; }
    glm::vec3 Shoulder(Side side) const { return Joint(OnSide(side, Bone::LeftUpperArm)); }
    float ArmLength() const;
    float LegLength() const;

    // Where a point of the resting body has gone with a bone.
    glm::vec3 Carry(Bone bone, glm::vec3 resting) const {
        return Joint(bone) + turns_[std::size_t(bone)] * (resting - body_->Joint(bone));
    }

    // The body's vertices, moved with the bones.
    struct Surface {
        std::vector<glm::vec3> positions;
        std::vector<glm::vec3> normals;
    };
    Surface Pose() const;

private:
    glm::mat3& TurnOf(Bone bone) { return turns_[std::size_t(bone)]; }
    void Attach(Bone bone, Bone parent, const glm::mat3& turn);
    void Bend(Bone upper, Bone lower, Bone end, Bone parent, glm::vec3 goal, glm::vec3 outwards);

    std::shared_ptr<const Body> body_;
    std::array<glm::vec3, std::size_t(Bone::Count)> joints_ {};
    std::array<glm::mat3, std::size_t(Bone::Count)> turns_ {};
};

} // namespace virtualplayer
