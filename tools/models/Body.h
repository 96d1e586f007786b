#pragma once

#include <array>

// The order in which the application numbers the nodes of a body.
enum BodyNode {
    Nose,
    Chest,
    RightShoulder,
    RightElbow,
    RightWrist,
    LeftShoulder,
    LeftElbow,
    LeftWrist,
    RightHip,
    RightKnee,
    RightAnkle,
    LeftHip,
    LeftKnee,
    LeftAnkle,
    RightEye,
    LeftEye,
    RightEar,
    LeftEar,
    BodyNodeCount
};

struct Limb {
    BodyNode from, to;
};

// Limb i owns the channels 2i (x) and 2i + 1 (y) of the affinity fields.
constexpr std::array<Limb, 17> bodyLimbs = {{
    {Chest, RightShoulder},
    {Chest, LeftShoulder},
    {RightShoulder, RightElbow},
    {RightElbow, RightWrist},
    {LeftShoulder, LeftElbow},
    {LeftElbow, LeftWrist},
    {Chest, RightHip},
    {RightHip, RightKnee},
    {RightKnee, RightAnkle},
    {Chest, LeftHip},
    {LeftHip, LeftKnee},
    {LeftKnee, LeftAnkle},
    {Chest, Nose},
    {Nose, RightEye},
    {RightEye, RightEar},
    {Nose, LeftEye},
    {LeftEye, LeftEar},
}};
