/*
 * Composes effects as steps of an EffectSequence on a child object of its own. AddFeedbacks makes
 * the sequence, and the other functions append to it: a ParticleStep with its particle system, or
 * a CallStep. The particle kinds share AddParticles and differ in the values that they set on its
 * result.
 */
#include "games/jump/bunnyhop/art/Effects.h"

#include "engine/audio/AudioClip.h"
#include "engine/motion/EffectKinds.h"
#include "engine/motion/EffectStep.h"
#include "engine/render/Picture.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/ui/Look.h"
#include "games/jump/bunnyhop/levels/LevelGeometry.h"

namespace BunnyHop {

EffectSequence& AddFeedbacks(SceneObject& parent, std::string_view sound, float volume) {
    EffectSequence& feedbacks = parent.Add("Feedbacks").Add<EffectSequence>();
    // Without a sound the sequence starts out empty, and steps can still be added.
    if (!sound.empty())
        feedbacks.Add<SoundStep>([&](SoundStep& step) {
            step.clip = Sound(sound);
            step.volume = volume;
        });
    return feedbacks;
}

// The system doesn't play by itself; the step added at the end refers to it. Particles keep their
// opacity and vanish by shrinking to size 0.
static ParticleSystem& AddParticles(EffectSequence& feedbacks, int order) {
    ParticleSystem& particles =
        feedbacks.object().Add("Particles").Add<ParticleSystem>([&](ParticleSystem& added) {
            added.order = order;
            added.playsAtStart = false;
            added.endOpacity = 1;
            added.endSize = 0;
        });
    feedbacks.Add<ParticleStep>().particles = particles;
    return particles;
}

void AddPuffs(EffectSequence& feedbacks) {
    ParticleSystem& puffs = AddParticles(feedbacks, puffOrder);
    puffs.burst = 3;
    puffs.area = {0.2f, 0.02f};
    puffs.direction = {20, 160};
    puffs.speed = {0.1f, 0.25f};
    puffs.size = {0.09f, 0.13f};
    puffs.lifetime = {0.4f, 0.55f};
}

void AddSparks(EffectSequence& feedbacks) {
    ParticleSystem& sparks = AddParticles(feedbacks, sparkOrder);
    sparks.burst = 6;
    sparks.picture = Picture("icons/bunny-hop-spark");
    sparks.speed = {0.7f, 0.9f};
    sparks.drag = 4;
    sparks.size = {0.1f, 0.12f};
    sparks.lifetime = {0.5f, 0.6f};
}

void AddConfetti(EffectSequence& feedbacks) {
    ParticleSystem& confetti = AddParticles(feedbacks, sparkOrder);
    confetti.burst = 70;
    confetti.colors = {Look::sun, Look::magenta, Look::lime, white, Look::record};
    confetti.direction = {25, 155};
    confetti.speed = {1, 3};
    confetti.drag = 1.5f;
    confetti.gravity = {0, -2};
    confetti.size = {0.05f, 0.08f};
    confetti.lifetime = {1.5f, 2.2f};
}

void AddTrail(EffectSequence& feedbacks, std::vector<Color> colors, float speed) {
    ParticleSystem& trail = AddParticles(feedbacks, puffOrder);
    // A rate in place of the others' burst: at 40 a second and lives of 0.35 to 0.5 seconds, about
    // 14 to 20 particles are there at once.
    trail.rate = 40;
    trail.colors = std::move(colors);
    trail.area = {0.1f, 0.04f};
    trail.direction = {255, 285};
    trail.speed = {speed, speed};
    trail.size = {0.06f, 0.1f};
    trail.lifetime = {0.35f, 0.5f};
}

void AddCall(EffectSequence& feedbacks, float delay, std::function<void()> call) {
    feedbacks.Add<CallStep>([&](CallStep& step) {
        step.delay = delay;
        // Holds its own copy of the function, as the parameter is gone when the step runs.
        // Whatever the function refers to must live until then.
        step.call = [call](const EffectOccasion&) { call(); };
    });
}

} // namespace BunnyHop
