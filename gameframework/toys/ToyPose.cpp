/*
 * Builds poses from angles per joint and combines them by plain arithmetic on those angles. A
 * joint that a pose does not name counts as zero degrees, which lets poses with different joints
 * be added, mixed and mirrored. The ready-made poses at the end are written with the same
 * operations.
 */
#include "gameframework/toys/ToyPose.h"

// A reflection that swaps left and right keeps a turn about x, such as a swing forward, and
// reverses those about y and z.
static glm::vec3 MirroredAngles(const glm::vec3& degrees) { return {degrees.x, -degrees.y, -degrees.z}; }

// Only the end of the name counts; a joint without a side, such as "head", keeps its name.
static std::string OnOtherSide(const std::string& joint) {
    if (joint.ends_with("Left"))
        return joint.substr(0, joint.rfind("Left")) + "Right";
    if (joint.ends_with("Right"))
        return joint.substr(0, joint.rfind("Right")) + "Left";
    return joint;
}

ToyPose ToyPose::Both(const std::string& joint, const glm::vec3& rightDegrees) {
    return {{{joint + "Right", rightDegrees}, {joint + "Left", MirroredAngles(rightDegrees)}}};
}

ToyPose ToyPose::Mirrored() const {
    ToyPose mirrored {.degrees = {}, .stretch = stretch, .lift = lift};
    for (const auto& [joint, angles] : degrees)
        mirrored.degrees[OnOtherSide(joint)] = MirroredAngles(angles);
    return mirrored;
}

// A joint that is new to the sum starts at zero, so the weighted angles can be added in either
// case.
static void AddAngles(ToyPose& sum, const ToyPose& pose, float weight) {
    for (const auto& [joint, angles] : pose.degrees)
        sum.degrees.try_emplace(joint, 0).first->second += angles * weight;
}

// Stretch is a factor and lift a distance: a pose that leaves them at 1 and 0 changes neither.
ToyPose operator+(ToyPose one, const ToyPose& other) {
    AddAngles(one, other, 1);
    one.stretch *= other.stretch;
    one.lift += other.lift;
    return one;
}

// With nothing in `from` and -90 degrees in `to`, a way of 0.5 gives -90 * 0.5 = -45.
ToyPose Mix(const ToyPose& from, const ToyPose& to, float way) {
    ToyPose mixed {.degrees = {},
        .stretch = glm::mix(from.stretch, to.stretch, way),
        .lift = glm::mix(from.lift, to.lift, way)};
    AddAngles(mixed, from, 1 - way);
    AddAngles(mixed, to, way);
    return mixed;
}

namespace ToyPoses {

ToyPose Hop() {
    return ToyPose::Both("arm", {0, 0, 75}) + ToyPose::Both("leg", {-25, 0, 22})
        + ToyPose::Both("ear", {0, 0, -16});
}

ToyPose Wave() { return {{{"armRight", {0, 0, 85}}, {"head", {0, 0, 8}}}}; }

ToyPose Walk() {
    return {{{"legRight", {-35, 0, 0}}, {"legLeft", {35, 0, 0}}, {"armRight", {30, 0, 0}},
        {"armLeft", {-30, 0, 0}}}};
}

ToyPose Standing() { return ToyPose::Both("arm", {0, 0, 14}) + ToyPose::Both("thigh", {0, 0, 5}); }

ToyPose Guard() {
    const ToyPose legs {{{"thighLeft", {-20, 0, -8}}, {"shinLeft", {20, 0, 0}}, {"thighRight", {12, 0, 10}},
        {"shinRight", {10, 0, 0}}}};
    return legs + ToyPose::Both("arm", {-35, 0, 14}) + ToyPose::Both("forearm", {-110, 0, 0});
}

} // namespace ToyPoses
