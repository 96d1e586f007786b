#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Look.h"
#include "foundation/ui/View.h"

class Button;
class GameControlViewModel;

// Lies over a running game. The player is in front of the camera, so nothing is seen of it until somebody
// taps the screen: then it offers to stop the game, and goes again after a while.
class GameControlView : public View {
public:
    // Set by the template
    Ref<Button> stopButton;
    Ref<GroupOpacity> overlay; // with all that comes and goes
    float overlayFadeDuration = Look::controlsFadeSeconds;
    float overlayAutoHideInterval = Look::controlsHideAfterSeconds;

    static Template<GameControlView> StandardTemplate();

    void SetModel(std::shared_ptr<GameControlViewModel> model) { model_ = std::move(model); }
    const std::shared_ptr<GameControlViewModel>& model() const { return model_; }

    void OnTapStopButton();
    void OnTapUnderlayButton();
    Task<void> ToggleOverlay();

    bool OnBackPressed() override { return false; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    bool WasPlayingScreenTapped();

    std::shared_ptr<GameControlViewModel> model_;
    std::shared_ptr<Tween> overlayFadeIn_;
    bool isShowingOverlay_ = false;
    double tapEndsBy_ = 0; // in real seconds; the pointer's button must be up again by then
};
