#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/motion/Animator.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/notes/Note.h"
#include "games/rhythm/notes/NoteEvent.h"

namespace Rhythm {

// A note that travels to the bar. It can be hit only after it has passed it: a camera is always late.
class LaneNote : public Note {
public:
    static constexpr float hitTimeWindowBufferBeforeDie = 0.05f;
    static constexpr const char* fadeOutTrigger = "fadeOut";

    // Set by the template
    Ref<SceneObject> renderingRoot;
    Ref<SpriteRenderer> noteSkin;
    Ref<Animator> customAnimator;
    float hitTimeWindow = 0.4f;
    float deadDelayAfterPassingBar = 0.5f;
    float defaultFadeOutDuration = 0.4f;
    float defaultFadeOutFactor = 1.3f; // divides the speed in each frame of either exit animation
    bool useCustomAnimation = false;
    bool useDefaultFadeOutAnimation = false;
    bool hideOnPassBar = false;
    bool hideOnHit = true;

    // Set by the lane
    float speed = 2;
    glm::vec3 direction {-1, 0, 0};
    float targetMoveDistance = 0; // to the bar
    bool isAssociatedWithHoldNote = false;

    Event<NoteEvent> Hit;
    Event<NoteEvent> Missed;
    Event<> BarPassed;

    bool FinishedMoving() const { return movedDistance_ >= targetMoveDistance; }
    bool ShouldHit() const { return IsPressed(); }
    bool AbleToHit() const { return !isJudged_ && passBarTime_ > 0 && passBarTime_ < hitTimeWindow; }
    float CustomExitAnimationLength() const;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    NoteEvent Judge(bool isHit);
    void HandleHit();
    void HandleBarPassed();
    Task<void> Brake(float seconds, Ref<SpriteRenderer> fadingSkin);

    bool barPassed_ = false;
    bool isJudged_ = false;
    double passBarTime_ = 0;
    float movedDistance_ = 0;
};

} // namespace Rhythm
