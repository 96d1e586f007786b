/*
 * Builds the short-lived answers to a hit, and the springy scaling of pictures. Spray and Flash
 * put their content on a new object that destroys itself after a given time, while AddSpray,
 * AddDottedTrail and AddReaction equip an object that the caller already has. The spring exists
 * twice with the same numbers: as a clip for animators and as a tween for pictures.
 */
#include "games/party/art/Effects.h"

#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/render/Picture.h"
#include "games/drills/targets/HitBurst.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/SketchRenderer.h"

#include <memory>

namespace Bomblin {

static SceneObject& AddEffect(glm::vec2 position, float seconds) {
    SceneObject& object = ActiveScene().Add("Effect");
    object.transform().SetPosition({position, 0});
    object.DestroyAfter(seconds);
    return object;
}

ParticleSystem& AddSpray(SceneObject& object, const SprayOptions& options) {
    return object.Add<ParticleSystem>([&](ParticleSystem& particles) {
        particles.order = DrawOrder::effects;
        // Whoever adds the spray decides when it starts, as Spray does with Play().
        particles.playsAtStart = false;
        particles.picture = Picture("icons/" + options.figure);
        particles.burst = options.count;
        particles.direction = options.direction;
        particles.speed = options.speed;
        // No particle outlives options.seconds, after which Spray's object is destroyed: the
        // default 0.6 gives lifetimes from 0.42 to 0.6 seconds.
        particles.lifetime = {0.7f * options.seconds, options.seconds};
        particles.size = {0.7f * options.size, 1.15f * options.size};
        particles.rotation = {0, 360};
        particles.spin = {-200, 200};
        // The option counts downwards as positive, the particle system upwards.
        particles.gravity = {0, -options.gravity};
        particles.endSize = 0.3f;
        particles.endOpacity = 1;
    });
}

void Spray(glm::vec2 position, const SprayOptions& options) {
    AddSpray(AddEffect(position, options.seconds), options).Play();
}

void Flash(glm::vec2 position, Sketch sketch, float seconds) {
    PopIn(AddSketch(AddEffect(position, seconds), std::move(sketch), DrawOrder::effects).object());
}

void Burst(glm::vec2 position) { HitBurstTemplate().InstantiateAt({position, 0}).order = DrawOrder::effects; }

// Reuses the spray without its burst: the dots come from the rate instead, and with no speed or
// gravity they stay where they appear. The order of -1 puts them just behind the things played
// with.
ParticleSystem& AddDottedTrail(SceneObject& object) {
    ParticleSystem& dots = AddSpray(object,
        {.figure = "party-puff", .count = 0, .size = 0.05f, .speed = {0, 0}, .gravity = 0, .seconds = 0.45f});
    dots.order = DrawOrder::things - 1;
    dots.rate = 24;
    return dots;
}

Animator& AddReaction(SceneObject& object, const std::string& trigger, AnimationClip clip) {
    // The state is found by its clip's name, so the name has to equal the target of the transition
    // from Rest.
    clip.name = trigger;
    return object.Add<Animator>([&](Animator& animator) {
        animator.states = {
            {{.name = "Rest"}, {{trigger, {{trigger}}}}}, {std::move(clip), {{"Rest", {}, true}}}};
    });
}

AnimationClip SpringBackFrom(const glm::vec3& scale, float seconds) {
    // OutBack overshoots, so the scale passes 1 briefly before it settles there.
    return {.seconds = seconds,
        .tracks = {
            KeyTrack<glm::vec3>(LocalScaleOf, {{0, scale}, {seconds, glm::vec3(1), Easing::OutBack}})}};
}

// Wider by 0.15 and lower by as much, which nearly keeps the area: 1.15 x 0.85 is 0.9775.
constexpr glm::vec3 squashedScale(1.15f, 0.85f, 1);
constexpr float squashSeconds = 0.15f;

AnimationClip Squashing() { return SpringBackFrom(squashedScale, squashSeconds); }

static void SpringBack(const Ref<SceneObject>& picture, glm::vec3 fromScale, float seconds) {
    if (!picture)
        return;
    // The id lets a new spring find the one still running on the same picture. Without the Kill
    // both would write the scale at once.
    constexpr const char* id = "springBack";
    if (const std::shared_ptr<Tween> earlier = FindTween(*picture, id))
        earlier->Kill();
    // The tween is given only its goal, so its starting scale must be set before it.
    picture->transform().SetLocalScale(fromScale);
    Animate(LocalScaleOf(*picture), glm::vec3(1), {.seconds = seconds, .easing = Easing::OutBack, .id = id});
}

void Squash(const Ref<SceneObject>& picture) { SpringBack(picture, squashedScale, squashSeconds); }

void PopIn(const Ref<SceneObject>& picture, float fromScale, float seconds) {
    SpringBack(picture, glm::vec3(fromScale), seconds);
}

} // namespace Bomblin
