#pragma once

#include "engine/async/Task.h"
#include "engine/motion/Animator.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/notes/JudgedNote.h"

namespace Rhythm {

// A note that travels to the bar, and is due when it gets there.
class LaneNote : public JudgedNote {
public:
    static constexpr float hitTimeWindowBufferBeforeDie = 0.05f;
    static constexpr const char* fadeOutTrigger = "fadeOut";

    // Set by the template
    Ref<SceneObject> renderingRoot;
    Ref<SpriteRenderer> noteSkin;
    Ref<Animator> customAnimator;
    float deadDelayAfterPassingBar = 0.5f;
    float defaultFadeOutDuration = 0.4f;
    float defaultFadeOutFactor = 1.3f; // divides the speed in each frame of either exit animation
    bool useCustomAnimation = false;
    bool useDefaultFadeOutAnimation = false;
    bool hideOnPassBar = false;
    bool hideOnHit = true;
    bool followsPlayClock = false; // keeps up with the music, also when a frame was cut short after a hiccup

    // Set by the lane
    float speed = 2;
    glm::vec3 direction {-1, 0, 0};
    float targetMoveDistance = 0; // to the bar
    bool isAssociatedWithHoldNote = false;

    Event<> BarPassed;

    bool FinishedMoving() const { return movedDistance_ >= targetMoveDistance; }
    bool ShouldHit() const { return IsPressed(); }
    float CustomExitAnimationLength() const;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    float NextStep() const;
    void HandleHit();
    void HandleBarPassed();
    Task<void> Brake(float seconds, Ref<SpriteRenderer> fadingSkin);

    bool barPassed_ = false;
    float movedDistance_ = 0;
};

} // namespace Rhythm
