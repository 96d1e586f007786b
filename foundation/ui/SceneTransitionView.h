#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"

class Graphic;
class TweenAnimation;

// Covers the screen while a game loads.
class SceneTransitionView : public View {
public:
    // Set by the template
    Ref<Graphic> background;
    Ref<TweenAnimation> loadingIndicatorContainer;

    static Template<SceneTransitionView> StandardTemplate();

    float opacity() const; // of the background
    void SetOpacity(float opacity);

    void ShowLoadingIndicator(); // after its delay: short loads need none
    void HideLoadingIndicator();
};
