#pragma once

#include "engine/camera/virtualplayer/Body.h"

#include <glm/glm.hpp>

#include <array>
#include <memory>
#include <vector>

namespace virtualplayer {

enum class Side { Left, Right }; // the player's own left and right

// How the player stands: what the limbs have to follow, in metres and radians.
struct Stance {
    glm::vec3 hips;
    float bow = 0;  // forwards
    float tilt = 0; // towards +x
    float turn = 0; // towards +x
    std::array<glm::vec3, 2> wrists;
    std::array<glm::vec3, 2> ankles;
    float toesDown = 0;
};

// Turns a stance into a place and a turn for each bone.
class Skeleton {
public:
    explicit Skeleton(std::shared_ptr<const Body> body) : body_(std::move(body)) {}

    void Follow(const Stance& stance);

    glm::vec3 Joint(Bone bone) const { return joints_[std::size_t(bone)]; }
    glm::vec3 Shoulder(Side side) const {
        return Joint(side == Side::Left ? Bone::LeftUpperArm : Bone::RightUpperArm);
    }
    float ArmLength() const;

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
