#pragma once

#include "engine/motion/Animator.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"
#include "games/party/art/Sketch.h"

#include <string>

// What answers a hit. All of it removes itself.
namespace Bomblin {

struct SprayOptions {
    std::string figure = "party-spark"; // also "party-drop", "party-puff", or any other of icons/
    int count = 8;
    float size = 0.09f;
    FloatRange direction {0, 360}; // degrees, counter-clockwise from the right
    FloatRange speed {1, 2};
    float gravity = 4;
    float seconds = 0.6f;
};

// Small pictures that fly apart.
void Spray(glm::vec2 position, const SprayOptions& options = {});
ParticleSystem& AddSpray(SceneObject& object, const SprayOptions& options); // sprays at every Play

// A sketch that pops in, and is gone after that time.
void Flash(glm::vec2 position, Sketch sketch, float seconds);

// The ring with rays that all games show for a good hit.
void Burst(glm::vec2 position);

// White dots that stay behind a flying object, from Play to Stop.
ParticleSystem& AddDottedTrail(SceneObject& object);

// Plays the clip whenever that trigger of its animator is set.
Animator& AddReaction(SceneObject& object, const std::string& trigger, AnimationClip clip);
AnimationClip SpringBackFrom(const glm::vec3& scale, float seconds);
AnimationClip Squashing();

// For pictures, whose scale is 1 at rest, if there are any.
void Squash(const Ref<SceneObject>& picture);
void PopIn(const Ref<SceneObject>& picture, float fromScale = 0.6f, float seconds = Look::targetInSeconds);

} // namespace Bomblin
