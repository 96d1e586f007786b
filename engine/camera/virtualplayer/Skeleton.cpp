#include "engine/camera/virtualplayer/Skeleton.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/gtx/quaternion.hpp>

#include <algorithm>
#include <cmath>

namespace virtualplayer {

namespace {
glm::mat3 ShortestTurn(glm::vec3 from, glm::vec3 to) {
    return glm::toMat3(glm::rotation(glm::normalize(from), glm::normalize(to)));
}

glm::mat3 Turn(float bow, float tilt, float turn) {
    return glm::toMat3(glm::quat(glm::vec3(0, turn, 0)) * glm::quat(glm::vec3(0, 0, -tilt))
        * glm::quat(glm::vec3(bow, 0, 0)));
}
} // namespace

float Skeleton::ArmLength() const {
    return glm::distance(body_->Joint(Bone::LeftUpperArm), body_->Joint(Bone::LeftForearm))
        + glm::distance(body_->Joint(Bone::LeftForearm), body_->Joint(Bone::LeftHand));
}

float Skeleton::LegLength() const {
    return glm::distance(body_->Joint(Bone::LeftThigh), body_->Joint(Bone::LeftShin))
        + glm::distance(body_->Joint(Bone::LeftShin), body_->Joint(Bone::LeftFoot));
}

Stance Mix(const Stance& from, const Stance& to, float share) {
    Stance mixed;
    mixed.hips = glm::mix(from.hips, to.hips, share);
    for (const auto angle : {&Stance::heading, &Stance::pitch, &Stance::bow, &Stance::tilt, &Stance::turn,
             &Stance::headTilt, &Stance::toesDown, &Stance::palmsDown})
        mixed.*angle = glm::mix(from.*angle, to.*angle, share);
    for (const auto pair : {&Stance::wrists, &Stance::ankles, &Stance::elbows, &Stance::knees})
        for (std::size_t i = 0; i < sides.size(); ++i)
            (mixed.*pair)[i] = glm::mix((from.*pair)[i], (to.*pair)[i], share);
    return mixed;
}

void Skeleton::Follow(const Stance& stance) {
    const glm::mat3 whole = Turn(stance.pitch, 0, stance.heading);
    joints_[std::size_t(Bone::Pelvis)] = stance.hips;
    TurnOf(Bone::Pelvis) = whole * Turn(0.4f * stance.bow, 0.2f * stance.tilt, 0.2f * stance.turn);
    Attach(
        Bone::Waist, Bone::Pelvis, whole * Turn(0.7f * stance.bow, 0.6f * stance.tilt, 0.6f * stance.turn));
    Attach(Bone::Chest, Bone::Waist, whole * Turn(stance.bow, stance.tilt, stance.turn));
    // The eyes stay on the camera.
    const float bow = stance.bow + stance.pitch, turn = stance.turn + stance.heading;
    Attach(
        Bone::Neck, Bone::Chest, Turn(0.6f * bow, 0.6f * stance.tilt + 0.5f * stance.headTilt, 0.6f * turn));
    Attach(Bone::Head, Bone::Neck, Turn(0.2f * bow, 0.4f * stance.tilt + stance.headTilt, 0.4f * turn));

    for (const Side side : sides) {
        const float outwards = Outwards(side);
        const auto bone = [side](Bone ofLeft) { return OnSide(side, ofLeft); };
        const glm::vec3 wrist = stance.wrists[int(side)], ankle = stance.ankles[int(side)];

        // A raised arm takes the shoulder with it.
        const float raised = std::clamp((wrist.y - Joint(Bone::Chest).y) / ArmLength(), 0.0f, 1.0f);
        Attach(
            bone(Bone::LeftCollar), Bone::Chest, TurnOf(Bone::Chest) * Turn(0, -outwards * 0.5f * raised, 0));
        Bend(bone(Bone::LeftUpperArm), bone(Bone::LeftForearm), bone(Bone::LeftHand), bone(Bone::LeftCollar),
            wrist, whole * stance.elbows[int(side)]);
        // The forearm rolls, half of it from the elbow on and half at the wrist, until the hand is seen from
        // its broad side: the back of a hanging hand, the palm of a raised one.
        const glm::vec3 forearm =
            glm::normalize(Joint(bone(Bone::LeftHand)) - Joint(bone(Bone::LeftForearm)));
        const glm::mat3 roll = glm::toMat3(glm::angleAxis(glm::mix(0.6f, -0.9f, raised) * outwards, forearm));
        TurnOf(bone(Bone::LeftForearm)) = roll * TurnOf(bone(Bone::LeftForearm));
        const glm::vec3 ahead(std::sin(stance.heading), 0, std::cos(stance.heading));
        const glm::vec3 fingers = glm::mix(forearm, ahead, stance.palmsDown);
        TurnOf(bone(Bone::LeftHand)) =
            ShortestTurn(forearm, fingers) * roll * TurnOf(bone(Bone::LeftForearm));

        Bend(bone(Bone::LeftThigh), bone(Bone::LeftShin), bone(Bone::LeftFoot), Bone::Pelvis, ankle,
            whole * stance.knees[int(side)]);
        // A foot lies flat while it is low, and goes with the shin when that is lifted.
        const float lifted = glm::smoothstep(0.35f, 0.6f, ankle.y);
        const glm::quat flat(whole * Turn(stance.toesDown, 0, 0));
        TurnOf(bone(Bone::LeftFoot)) =
            glm::toMat3(glm::slerp(flat, glm::quat(TurnOf(bone(Bone::LeftShin))), lifted));
    }
}

void Skeleton::Attach(Bone bone, Bone parent, const glm::mat3& turn) {
    joints_[std::size_t(bone)] = Carry(parent, body_->Joint(bone));
    TurnOf(bone) = turn;
}

// Lays two bones from their parent to a goal; the joint between them points outwards.
void Skeleton::Bend(Bone upper, Bone lower, Bone end, Bone parent, glm::vec3 goal, glm::vec3 outwards) {
    const glm::vec3 upperAtRest = body_->Joint(lower) - body_->Joint(upper),
                    lowerAtRest = body_->Joint(end) - body_->Joint(lower);
    const float upperLength = glm::length(upperAtRest), lowerLength = glm::length(lowerAtRest);
    const glm::vec3 root = Carry(parent, body_->Joint(upper));
    const glm::vec3 direction = glm::normalize(goal - root);
    const float distance =
        std::clamp(glm::distance(goal, root), 0.3f * upperLength, 0.995f * (upperLength + lowerLength));

    const float along =
        (distance * distance + upperLength * upperLength - lowerLength * lowerLength) / (2 * distance);
    const float aside = std::sqrt(std::max(0.0f, upperLength * upperLength - along * along));
    const glm::vec3 middle = root + along * direction
        + aside * glm::normalize(outwards - glm::dot(outwards, direction) * direction);

    const glm::mat3 base = TurnOf(parent);
    joints_[std::size_t(upper)] = root;
    TurnOf(upper) = ShortestTurn(base * upperAtRest, middle - root) * base;
    joints_[std::size_t(lower)] = middle;
    joints_[std::size_t(end)] = root + distance * direction;
    const glm::mat3 straight = TurnOf(upper);
    TurnOf(lower) = ShortestTurn(straight * lowerAtRest, joints_[std::size_t(end)] - middle) * straight;
}

Skeleton::Surface Skeleton::Pose() const {
    Surface surface;
    surface.positions.reserve(body_->vertices.size());
    for (const Body::Vertex& vertex : body_->vertices) {
        glm::vec3 position(0);
        for (const auto& [bone, weight] : vertex.influences) {
            if (weight > 0)
                position += weight * Carry(Bone(bone), vertex.position);
        }
        surface.positions.push_back(position);
    }
    surface.normals.resize(surface.positions.size(), glm::vec3(0, 0, 1e-9f));
    for (const auto& corners : body_->triangles) {
        const glm::vec3 a = surface.positions[corners[0]];
        const glm::vec3 normal =
            glm::cross(surface.positions[corners[1]] - a, surface.positions[corners[2]] - a);
        for (const int corner : corners)
            surface.normals[corner] += normal;
    }
    for (glm::vec3& normal : surface.normals)
        normal = glm::normalize(normal);
    return surface;
}

} // namespace virtualplayer
