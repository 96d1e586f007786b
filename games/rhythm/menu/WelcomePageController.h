#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Ref.h"
#include "engine/ui/widgets/Button.h"
#include "engine/video/VideoPlayer.h"
#include "games/rhythm/menu/WelcomePageAnimationController.h"
#include "games/rhythm/ui/BusyFlag.h"
#include "games/rhythm/ui/EventCaptureButton.h"
#include "games/rhythm/ui/PageController.h"

#include <memory>

namespace Rhythm {

// The first page of the menu: a tap anywhere goes on.
class WelcomePageController : public PageController {
public:
    // Set by the scene
    Ref<WelcomePageAnimationController> animationController;
    Ref<VideoPlayer> backgroundVideoPlayer; // may be missing
    Ref<EventCaptureButton> tapToStartButton;
    std::shared_ptr<AudioClip> startButtonClip;
    Ref<AudioSource> sfxAudioSource;
    Ref<Button> backButton;
    Ref<Button> creditsButton;

    Event<> StartButtonClicked;
    Event<> StartButtonLongPressed;
    Event<> BackButtonClicked;
    Event<> CreditsButtonClicked;

    Task<void> Present(bool instantly);
    Task<void> Dismiss(bool instantly);

    // Each is dropped while one of them runs.
    Task<void> TransitFromWelcomeToCreditsBackground(bool instantly);
    Task<void> TransitFromCreditsBackgroundToWelcome(bool instantly);

    void SetBackButtonActive(bool active);

protected:
    void OnCreated() override;

private:
    BusyFlag transition_;
};

} // namespace Rhythm
