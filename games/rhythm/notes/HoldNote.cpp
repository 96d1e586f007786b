/*
 * Follows a band through its time on the bar, measures how long it was held and draws it from the
 * play clock. Each frame updates the state and raises events first, then adds the frame to the
 * held or missed time, then draws. Positions are computed afresh from the clock, so no drift
 * builds up.
 */
#include "games/rhythm/notes/HoldNote.h"

#include "engine/core/Time.h"
#include "engine/render/Color.h"

namespace Rhythm {

static constexpr Color waitingColor {0, 1, 0, 1};
static constexpr Color heldColor {1, 0, 1, 1};

bool HoldNote::ContainsLaneNote(const LaneNote& note) const {
    const float time = note.noteItem.startTimestamp;
    // Both ends count, so a note that starts exactly as the band ends still belongs to it.
    return time >= noteItem.startTimestamp && time <= noteItem.endTimestamp;
}

void HoldNote::AssociateLaneNoteIfPossible(LaneNote& note) const {
    if (ContainsLaneNote(note))
        note.isAssociatedWithHoldNote = true;
}

bool HoldNote::IsOnBar() const {
    return noteItem.startTimestamp <= playTime() && playTime() <= noteItem.endTimestamp;
}

void HoldNote::OnFrame() {
    UpdateState();
    if (isHolding_)
        hitDuration_ += Now().frameSeconds();
    else if (IsOnBar())
        missDuration_ += Now().frameSeconds();
    DrawLine();
    if (playTime() > noteItem.endTimestamp + deadDelayAfterEndTime)
        object().Destroy();
}

void HoldNote::UpdateState() {
    if (!hasTouchedBar_ && noteItem.startTimestamp <= playTime()) {
        hasTouchedBar_ = true;
        StartedTouchingBar.Raise();
    }

    const bool wasHolding = isHolding_;
    // Being pressed isn't enough: past the end this turns false, so HoldStopped comes before
    // Finished in the same frame.
    isHolding_ = IsOnBar() && IsOn();
    hasBeenHoldingOnce_ |= isHolding_;
    if (wasHolding && !isHolding_)
        HoldStopped.Raise();
    else if (!wasHolding && isHolding_)
        HoldStarted.Raise();

    if (!isFinished_ && noteItem.endTimestamp < playTime()) {
        isFinished_ = true;
        // 3 s held and 1 s missed give 0.75. The check avoids 0 / 0 when no frame fell on the bar.
        Finished.Raise({noteItem, hitDuration_ > 0 ? hitDuration_ / (hitDuration_ + missDuration_) : 0});
    }
}

void HoldNote::DrawLine() {
    const auto pointAt = [this](float time) {
        const float secondsAhead = std::min(float(time - playTime()), secondsInSight);
        // Points lie against the direction of travel: at speed 2 moving towards -x, 1.5 s ahead is
        // x = 3. With cutOffOnBar, times already past stay at 0.
        return -moveDirection * speed * (cutOffOnBar ? std::max(secondsAhead, 0.0f) : secondsAhead);
    };
    const glm::vec3 head = pointAt(noteItem.startTimestamp);
    const glm::vec3 tail = pointAt(noteItem.endTimestamp);
    // Both ends meet when the whole band is out of sight, or has passed a bar that cuts it off;
    // then nothing is shown.
    ShowParts(head != tail);
    if (lineRenderer) {
        lineRenderer->points = {tail, head};
        lineRenderer->SetColor(hasBeenHoldingOnce_ ? heldColor : waitingColor);
    }
    if (headObject)
        headObject->transform().SetLocalPosition(head);
    if (tailObject)
        tailObject->transform().SetLocalPosition(tail);
}

void HoldNote::ShowParts(bool isShown) {
    if (lineRenderer)
        lineRenderer->SetEnabled(isShown);
    for (const Ref<SceneObject>& end : {headObject, tailObject})
        if (end)
            end->SetActive(isShown);
    if (!holdingParticle)
        return;
    const bool plays = isShown && isHolding_;
    holdingParticle->object().SetActive(plays);
    if (!plays)
        holdingParticle->Stop();
    else if (!holdingParticle->IsPlaying())
        holdingParticle->Play();
}

} // namespace Rhythm
