/*
 * Sets the standard burst and sounds.
 */
#include "games/drills/reaction/ReactionDrillConfig.h"

#include "engine/audio/AudioClip.h"
#include "games/drills/targets/HitBurst.h"

namespace Reaction {

void ReactionDrillConfig::UseStandardEffects() {
    burstTemplate = HitBurstTemplate();
    // Picked by score, the last one also for higher scores: light for 1 and 2, firm for 3 to 5,
    // strong from 6.
    positiveSFXRefs = {Sound("hit-light-1"), Sound("hit-light-1"), Sound("hit-firm-1"), Sound("hit-firm-1"),
        Sound("hit-firm-1"), Sound("hit-strong-1")};
    levelUpSFXRef = Sound("level-up");
    levelDownSFXRef = Sound("level-down");
    backgroundAudio = Sound("play-garden");
    endGameAudioRef = Sound("time-up");
}

} // namespace Reaction
