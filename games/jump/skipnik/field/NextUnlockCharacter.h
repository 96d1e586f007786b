#pragma once

#include "engine/async/Event.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Rect.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"

#include <limits>
#include <memory>

namespace JumpRope {

class JumpRopeCharacter;
class StatsManager;
class UnlockProgress;

// The next animal to be won. It strolls about the play field with its progress over its head, and tells at
// the end of a step when that is complete.
class NextUnlockCharacter : public Component {
public:
    // Set by the template
    ConfigRef config;
    float wanderingRadius = 2.5f;                         // around the origin of its parent
    float nearest = std::numeric_limits<float>::lowest(); // to the camera, along z
    float farthest = std::numeric_limits<float>::max();
    float stepDistance = 0.6f;
    float turningTime = 1;
    float movementSpeed = 0.3f;
    Template<ParticleSystem> celebrationEffect; // both may be missing
    std::shared_ptr<AudioClip> celebrationSound;

    Event<int> characterUnlocked;

    // It keeps out of `taboo`, an area of the plane by x and z.
    void Initialize(StatsManager& statsManager, int wanderingCharacterIndex, const Rect& taboo);

    // Degrees about the vertical axis, near the present heading if that is possible.
    float NextHeading(glm::vec2 position, float heading) const;

protected:
    void OnStart() override;

private:
    Task<void> Walk();
    bool CanStep(glm::vec2 position, float heading) const;

    Ref<StatsManager> statsManager_;
    int characterIndex_ = 0;
    Rect taboo_;
    Ref<JumpRopeCharacter> activeCharacter_;
};

} // namespace JumpRope
