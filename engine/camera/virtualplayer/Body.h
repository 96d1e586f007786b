#pragma once

#include <glm/glm.hpp>

#include <array>
#include <vector>

namespace virtualplayer {

// The bones of a figure, parents before children.
enum class Bone {
    Pelvis,
    Waist,
    Chest,
    Neck,
    Head,
    LeftCollar,
    LeftUpperArm,
    LeftForearm,
    LeftHand,
    LeftThigh,
    LeftShin,
    LeftFoot,
    RightCollar,
    RightUpperArm,
    RightForearm,
    RightHand,
    RightThigh,
    RightShin,
    RightFoot,
    Count
};

enum class Tint { Skin, Lips, Brows, EyeWhite, Iris, Hair, Shirt, Trousers, Shoes, Soles, Count };

// What makes one figure differ from another. Lengths are in metres.
struct BodyShape {
    float height;
    float shoulders; // from one arm's joint to the other's
    float chest;     // this and the next two are breadths
    float waist;
    float hips;
    float bust;  // how far it stands out
    float limbs; // thickness of arms, legs and neck, 1 is usual
    float jaw;   // its breadth, 1 is usual
    bool longHair;
};

constexpr BodyShape woman {.height = 1.70f,
    .shoulders = 0.315f,
    .chest = 0.285f,
    .waist = 0.255f,
    .hips = 0.350f,
    .bust = 0.010f,
    .limbs = 0.90f,
    .jaw = 0.93f,
    .longHair = true};
constexpr BodyShape man {.height = 1.80f,
    .shoulders = 0.365f,
    .chest = 0.330f,
    .waist = 0.305f,
    .hips = 0.345f,
    .bust = 0,
    .limbs = 1.04f,
    .jaw = 1.06f,
    .longHair = false};

// A dressed figure at rest: arms half raised, looking along +z, feet on y = 0.
struct Body {
    struct Influence {
        int bone = 0;
        float weight = 0;
    };
    struct Vertex {
        glm::vec3 position;
        Tint tint;
        std::array<Influence, 4> influences;
    };

    explicit Body(const BodyShape& shape); // takes about 50 ms

    glm::vec3 Joint(Bone bone) const { return joints[std::size_t(bone)]; }

    std::array<glm::vec3, std::size_t(Bone::Count)> joints; // the point that each bone turns about
    std::array<glm::vec3, 5> face;                          // nose, left eye, right eye, left ear, right ear
    std::vector<Vertex> vertices;
    std::vector<std::array<int, 3>> triangles;
};

} // namespace virtualplayer
