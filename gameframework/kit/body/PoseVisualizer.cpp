/*
 * Draws a pose as coloured lines inside a UI rectangle. OnCreated makes the lines that the scene
 * hasn't set, so that SetPose can rely on having them. SetPose measures the nodes from the chest,
 * finds the scale at which they fit, and then writes both ends of every bone.
 */
#include "gameframework/kit/body/PoseVisualizer.h"

#include "engine/core/Log.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/ui/UIRectangle.h"

#include <fmt/format.h>

constexpr int chest = 1;
constexpr float usedPart = 0.9f; // of the rectangle

constexpr std::array<Color, PoseConfig::nodeNumber> nodeColors {Color::Hex(0x0000FF), Color::Hex(0x0055FF),
    Color::Hex(0x00AAFF), Color::Hex(0x00FFFF), Color::Hex(0x00FFAA), Color::Hex(0x00FF55),
    Color::Hex(0x00FF00), Color::Hex(0x55FF00), Color::Hex(0xAAFF00), Color::Hex(0xFFFF00),
    Color::Hex(0xFFAA00), Color::Hex(0xFF5500), Color::Hex(0xFF0000), Color::Hex(0xFF0055),
    Color::Hex(0xFF00AA), Color::Hex(0xFF00FF), Color::Hex(0xAA00FF), Color::Hex(0x5500FF)};

struct Bone {
    // A pointer to a member, so one constant table serves every visualizer.
    Ref<LineRenderer> PoseVisualizer::*line;
    int from; // nodes
    int to;
};

constexpr std::array<Bone, PoseConfig::limbNumber> bones {{
    {&PoseVisualizer::chestToNose, 1, 0},
    {&PoseVisualizer::noseToLeftEye, 0, 15},
    {&PoseVisualizer::noseToRightEye, 0, 14},
    {&PoseVisualizer::leftEyeToLeftEar, 15, 17},
    {&PoseVisualizer::rightEyeToRightEar, 14, 16},
    {&PoseVisualizer::chestToLeftShoulder, 1, 5},
    {&PoseVisualizer::leftShoulderToLeftElbow, 5, 6},
    {&PoseVisualizer::leftElbowToLeftWrist, 6, 7},
    {&PoseVisualizer::chestToRightShoulder, 1, 2},
    {&PoseVisualizer::rightShoulderToRightElbow, 2, 3},
    {&PoseVisualizer::rightElbowToRightWrist, 3, 4},
    {&PoseVisualizer::chestToLeftHip, 1, 11},
    {&PoseVisualizer::leftHipToLeftKnee, 11, 12},
    {&PoseVisualizer::leftKneeToLeftAnkle, 12, 13},
    {&PoseVisualizer::chestToRightHip, 1, 8},
    {&PoseVisualizer::rightHipToRightKnee, 8, 9},
    {&PoseVisualizer::rightKneeToRightAnkle, 9, 10},
}};

void PoseVisualizer::OnCreated() {
    for (const Bone& bone : bones) {
        Ref<LineRenderer>& line = this->*bone.line;
        // A line set beforehand keeps its own width.
        if (line)
            continue;
        line = object().Add("Bone").Add<LineRenderer>();
        line->SetWidth(lineWidth);
    }
}

// The largest at which all nodes stay inside. `ways` lead there from the chest.
static float ScaleFor(std::span<const glm::vec2> ways, glm::vec2 half, float chestY) {
    // Limits as seen from the chest: for a rectangle 200 by 100, the chest at 16.7 has 45 - 16.7 =
    // 28.3 above it and 45 + 16.7 = 61.7 below.
    const glm::vec2 highest(usedPart * half.x, usedPart * half.y - chestY);
    const glm::vec2 lowest(-usedPart * half.x, -usedPart * half.y - chestY);
    // The result when the nodes all lie on the chest and nothing narrows it.
    float scale = 2 * std::max(half.x, half.y);
    // Each way is checked against the limit on its own side, so the quotient is positive; zero is
    // left out, as it would divide by zero. A node 100 below the chest allows 61.7 / 100 = 0.617.
    for (const glm::vec2& way : ways)
        for (int axis = 0; axis < 2; ++axis)
            if (way[axis] != 0)
                scale = std::min(scale, (way[axis] > 0 ? highest : lowest)[axis] / way[axis]);
    return scale;
}

void PoseVisualizer::SetPose(std::span<const float, PoseConfig::nodeNumber> confidences,
    std::span<const glm::vec2, PoseConfig::nodeNumber> nodePositions) {
    // Relative to the chest, so where the player stands in the picture doesn't matter.
    std::array<glm::vec2, PoseConfig::nodeNumber> ways;
    for (std::size_t i = 0; i < ways.size(); ++i)
        ways[i] = (nodePositions[i] - nodePositions[chest]) * glm::vec2(1, invertY ? -1 : 1);

    const glm::vec2 half = object().Find<UIRectangle>()->size() / 2.0f;
    // A little above the middle, as there is more body below the chest than above.
    const float chestY = half.y / 3;
    const float scale = ScaleFor(ways, half, chestY);
    Log(LogLevel::Line, fmt::format("Setting pose with scale = {} and offset (0, {})", scale, chestY));

    const auto place = [&](int node) { return glm::vec3(ways[node] * scale + glm::vec2(0, chestY), 0); };
    // Confidence becomes opacity, capped at 1; a bone gets the colours of its two nodes at its
    // ends.
    const auto color = [&](int node) { return nodeColors[node].WithAlpha(std::min(confidences[node], 1.f)); };
    for (const Bone& bone : bones) {
        LineRenderer& line = *(this->*bone.line);
        line.points = {place(bone.from), place(bone.to)};
        line.startColor = color(bone.from);
        line.endColor = color(bone.to);
    }
}
