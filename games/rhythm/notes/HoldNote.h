#pragma once

#include "engine/async/Event.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/notes/LaneNote.h"
#include "games/rhythm/notes/Note.h"
#include "games/rhythm/notes/NoteEvent.h"

#include <limits>

namespace Rhythm {

// A band along the lane that is held from its start to its end. It never scores; the notes on it do.
class HoldNote : public Note {
public:
    // Set by the template. Each part may be missing.
    Ref<LineRenderer> lineRenderer;
    Ref<SceneObject> headObject;
    Ref<SceneObject> tailObject;
    Ref<ParticleSystem> holdingParticle;
    float deadDelayAfterEndTime = 0.1f;
    bool cutOffOnBar = false;
    float secondsInSight = std::numeric_limits<float>::max(); // none of it is drawn further ahead

    // Set by the lane
    float speed = 2;
    glm::vec3 moveDirection {-1, 0, 0};

    Event<> StartedTouchingBar;
    Event<> HoldStarted;
    Event<> HoldStopped;
    Event<HoldNoteEvent> Finished;

    bool IsOn() const { return IsPressed(); }
    bool ContainsLaneNote(const LaneNote& note) const;
    void AssociateLaneNoteIfPossible(LaneNote& note) const;

protected:
    void OnCreated() override { ShowParts(false); }
    void OnFrame() override;

private:
    bool IsOnBar() const;
    void UpdateState();
    void DrawLine();
    void ShowParts(bool isShown);

    bool hasTouchedBar_ = false;
    bool isHolding_ = false;
    bool hasBeenHoldingOnce_ = false;
    bool isFinished_ = false;
    float hitDuration_ = 0;
    float missDuration_ = 0;
};

} // namespace Rhythm
