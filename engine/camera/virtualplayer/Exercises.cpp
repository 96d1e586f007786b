#include "engine/camera/virtualplayer/Exercises.h"

#include <algorithm>
#include <numbers>

namespace virtualplayer {

static constexpr float fadeStiffness = 14;
static constexpr float shakesPerSecond = 3.5f;
static constexpr float flapsPerSecond = 2.2f;
static constexpr float stridesPerSecond = 1.4f; // of each leg

void Exercises::Set(Exercise exercise, float vigor) {
    fades_.at(std::size_t(exercise)).goal = std::clamp(vigor, 0.0f, 1.0f);
}

void Exercises::StopAll() {
    for (Fade& fade : fades_)
        fade.goal = 0;
}

void Exercises::Step(float seconds) {
    time_ += seconds;
    for (Fade& fade : fades_)
        fade.vigor.Step(fade.goal, seconds, fadeStiffness);
}

float Exercises::Wave(float perSecond, float shift) const {
    return float(std::sin(2 * std::numbers::pi * (perSecond * time_ + shift)));
}

void Exercises::AddTo(Stance& stance) const {
    AddShake(stance);
    AddFlap(stance);
    AddRun(stance);
}

void Exercises::AddShake(Stance& stance) const {
    const float vigor = Vigor(Exercise::Shake);
    const float across = Wave(shakesPerSecond), upright = Wave(shakesPerSecond, 0.25f);
    stance.hips += vigor * glm::vec3(-0.03f * across, 0.04f * (upright - 1), 0);
    stance.tilt += vigor * 0.24f * across;
    for (const Side side : sides) {
        const float outwards = Outwards(side);
        const glm::vec3 middle(0.2f * outwards, 0.4f, 0.1f);
        const glm::vec3 swing(0.12f * across, 0.22f * outwards * upright, 0);
        stance.wrists[int(side)] += vigor * (middle + swing);
    }
}

void Exercises::AddFlap(Stance& stance) const {
    const float vigor = Vigor(Exercise::Flap);
    const float raised = 0.5f + 0.5f * Wave(flapsPerSecond);
    for (const Side side : sides) {
        const float outwards = 0.2f + 0.25f * std::sin(2.6f * raised);
        stance.wrists[int(side)] += vigor * glm::vec3(outwards * Outwards(side), 0.1f + 0.75f * raised, 0);
    }
}

void Exercises::AddRun(Stance& stance) const {
    const float vigor = Vigor(Exercise::Run);
    const float bounce = vigor * 0.07f * std::abs(Wave(stridesPerSecond));
    stance.hips.y += bounce;
    for (const Side side : sides) {
        const float stride = Outwards(side) * Wave(stridesPerSecond);
        stance.ankles[int(side)] += vigor * std::max(0.0f, stride) * glm::vec3(0, 0.42f, 0.2f);
        stance.ankles[int(side)].y += bounce;
        stance.wrists[int(side)] += vigor * glm::vec3(0, 0.25f - 0.16f * stride, 0.15f);
    }
}

} // namespace virtualplayer
