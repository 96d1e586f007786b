#pragma once

#include "engine/motion/Animator.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/notes/Note.h"
#include "pose/motion/CrazyMotionDetector.h"

#include <string>

namespace Rhythm {

// Fills up with how wildly the player moves while it lasts. Just for fun: it is never judged.
class CrazyNote : public Note {
public:
    // Set by the template
    Ref<Animator> noteAnimator;
    std::string fadeInClipName;
    std::string fadeOutClipName;
    std::string fadeOutTriggerName;
    Ref<TextRenderer> debugText;
    Ref<ShapeRenderer> debugCircle;
    float energyVolumePerSecond = 10; // that fills it

    Ref<CrazyMotionDetector> crazyMotionDetector; // set by the spawner

    float fadeInDuration() const { return ClipLength(fadeInClipName); }
    float fadeOutDuration() const { return ClipLength(fadeOutClipName); }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    float ClipLength(const std::string& name) const {
        return noteAnimator ? noteAnimator->clip(name).seconds : 0;
    }
    void Collect(float energy);

    bool isInHitTimeWindow_ = false;
    bool isFadingOut_ = false;
    float accumulatedEnergy_ = 0;
};

} // namespace Rhythm
