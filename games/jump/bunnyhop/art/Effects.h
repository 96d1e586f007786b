#pragma once

#include "engine/motion/EffectSequence.h"
#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <vector>

namespace BunnyHop {

// The building blocks of the game's feedbacks.

// A new child of an object that plays a sound.
EffectSequence& AddFeedbacks(SceneObject& parent, std::string_view sound = {}, float volume = 1);

// Each adds particles to feedbacks; they start where the feedbacks' object is.
void AddPuffs(EffectSequence& feedbacks);
void AddSparks(EffectSequence& feedbacks);
void AddConfetti(EffectSequence& feedbacks);
void AddTrail(EffectSequence& feedbacks, std::vector<Color> colors, float speed); // until they are stopped

void AddCall(EffectSequence& feedbacks, float delay, std::function<void()> call);

} // namespace BunnyHop
