/*
 * Fades the UI in as a song starts.
 */
#include "games/rhythm/play/GameUIController.h"

#include "games/rhythm/ui/AnimationUtils.h"

namespace Rhythm {

void GameUIController::OnGameStart(bool isTutorial) {
    // The fade isn't awaited, so the start of the song doesn't wait for it.
    if (!isTutorial)
        Forget(PresentUI());
}

Task<void> GameUIController::PresentUI() {
    return AnimationUtils::FadeIn(RootCanvasGroup(), AnimationUtils::defaultAnimationDuration);
}

GroupOpacity& GameUIController::RootCanvasGroup() const { return *gameUIRoot->Find<GroupOpacity>(); }

} // namespace Rhythm
