/*
 * Adds up the energy of the player's motion during the note's time and shows it as a share of the
 * expected amount. OnFrame keeps the time window and the fade-out; detections arrive separately
 * through Collect and count only if the last frame found the window open.
 */
#include "games/rhythm/notes/CrazyNote.h"

#include "engine/core/Log.h"
#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/ui/Extensions.h"
#include "pose/motion/CrazyMotionDetector.h"

#include <fmt/format.h>

namespace Rhythm {

static constexpr Color fullColor {1, 0, 1, 1};

void CrazyNote::OnStart() {
    if (!noteAnimator)
        Log(LogLevel::Warning, "The note animator is missing. Add one to the note object.");
    crazyMotionDetector->captureDetection.Subscribe(
        *this, [this](const CrazyMotionDetection& detection) { Collect(detection.curEnergy); });
}

void CrazyNote::OnFrame() {
    const double now = playTime();
    // The end is excluded: at that very moment collecting stops and the fade-out starts.
    isInHitTimeWindow_ = noteItem.startTimestamp <= now && now < noteItem.endTimestamp;
    if (!isFadingOut_ && now >= noteItem.endTimestamp) {
        isFadingOut_ = true;
        if (noteAnimator)
            noteAnimator->SetTrigger(fadeOutTriggerName);
    }
    // Without an animator the fade lasts 0 seconds, so the note goes in the first frame after its
    // end.
    if (now > noteItem.endTimestamp + fadeOutDuration())
        object().Destroy();
}

void CrazyNote::Collect(float energy) {
    if (!isInHitTimeWindow_)
        return;
    accumulatedEnergy_ += energy;
    // A note of 2 s at 10 per second expects 20, so a sum of 5 shows 25%. The sum has no upper
    // limit and can pass 100%.
    const float expected = (noteItem.endTimestamp - noteItem.startTimestamp) * energyVolumePerSecond;
    // Cut off, not rounded: 99.9 shows as 99%, and 100% appears only when the note is full.
    if (debugText)
        debugText->text = fmt::format("{:.0f}%", std::trunc(accumulatedEnergy_ * 100 / expected));
    if (debugCircle)
        debugCircle->look.color =
            ColorUtils::InterpolateColor(white, fullColor, accumulatedEnergy_ / expected);
}

} // namespace Rhythm
