/*
 * Builds a view from a coloured background and a loading ring, and passes its calls on to these
 * two. Opacity concerns the background alone.
 */
#include "foundation/ui/SceneTransitionView.h"

#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/widgets/LoadingIndicator.h"

Template<SceneTransitionView> SceneTransitionView::StandardTemplate() {
    return ViewTemplate<SceneTransitionView>({.name = "SceneTransitionView"}, [](SceneTransitionView& view) {
        view.background = AddPanel(view, {.color = Look::ink, .cornerRadius = 0, .name = "Background"});
        view.loadingIndicatorContainer = AddLoadingIndicator(view);
        // The ring waits for ShowLoadingIndicator, whose restart lets the delay run anew.
        view.loadingIndicatorContainer->playsWhenCreated = false;
    });
}

float SceneTransitionView::opacity() const { return background->color.alpha; }
void SceneTransitionView::SetOpacity(float opacity) { background->color.alpha = opacity; }

void SceneTransitionView::ShowLoadingIndicator() { loadingIndicatorContainer->Do(TweenCommand::Restart); }
// Rewinding sets the ring's alpha to 0, so it disappears without a fade.
void SceneTransitionView::HideLoadingIndicator() { loadingIndicatorContainer->Do(TweenCommand::Rewind); }
