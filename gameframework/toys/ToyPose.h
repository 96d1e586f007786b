#pragma once

#include <glm/glm.hpp>

#include <map>
#include <string>

// How a toy stands. Joints that it does not name are straight, and those that a toy lacks are passed over.
//
// Animals: body, head, arm…, leg…, the bunny's ear…. People: hips, chest, head, arm…, forearm…, thigh…,
// shin…, and sword, shield, helmet. "…" is Left or Right. "root" tips the whole toy about its feet.
struct ToyPose {
    // About x, y and z. A negative x swings a hanging limb forward; a positive z lifts a right one sideways.
    std::map<std::string, glm::vec3> degrees;
    float stretch = 1; // of its height; it gets thinner by as much, and below 1 it is squashed
    float lift = 0;    // off the ground, where its shadow stays

    // Both sides alike; the angles are those of the right one.
    static ToyPose Both(const std::string& joint, const glm::vec3& rightDegrees);
    ToyPose Mirrored() const;
};

// One on top of the other: `ToyPoses::Guard() + ToyPose {{{"head", {10, 0, 0}}}}`
ToyPose operator+(ToyPose one, const ToyPose& other);
ToyPose Mix(const ToyPose& from, const ToyPose& to, float way);

namespace ToyPoses {

// Of animals
ToyPose Hop();
ToyPose Wave();
ToyPose Walk(); // one step; the next is its mirror image

// Of people
ToyPose Standing();
ToyPose Guard();

} // namespace ToyPoses
