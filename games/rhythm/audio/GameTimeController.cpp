/*
 * Advances the play clock while music plays, choosing each frame between adding the frame's time
 * and taking over the music's.
 */
#include "games/rhythm/audio/GameTimeController.h"

#include "engine/core/Time.h"

namespace Rhythm {

void GameTimeController::OnFrame() {
    const bool isMusicPlaying = musicController && musicController->IsPlaying();
    if (isMusicPlaying) {
        const double musicTime = musicController->CurrentPlayTime();
        // With a threshold of 0.1, a clock at 5.00 runs on by itself if the music is at 5.04, but
        // jumps if it is at 5.15. On the first frame of playing it takes the music's time in any
        // case, start offset included.
        const bool isInStep = wasMusicPlaying_ && std::abs(currentPlayTime - musicTime) <= timeResetThreshold;
        currentPlayTime = isInStep ? currentPlayTime + Now().frameSeconds() : musicTime;
    }
    wasMusicPlaying_ = isMusicPlaying;
}

} // namespace Rhythm
