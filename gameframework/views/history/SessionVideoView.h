#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"

#include <memory>

class Button;
class SessionVideoViewModel;
class Slider;
class UIImage;
class VideoPlayer;

// Plays the video of a session. A tap on it or a moving mouse shows the controls, which go again by
// themselves.
class SessionVideoView : public View {
public:
    // Set by the template
    Ref<Slider> scrubber; // connected with ConnectScrubber
    Ref<VideoPlayer> mediaPlayer;
    Ref<UIImage> videoDisplay;
    Ref<Button> playButton;
    Ref<Button> pauseButton;
    Ref<GroupOpacity> tintedForeground; // has the controls
    Ref<Button> playerSpeedButton;
    Ref<SceneObject> loadingIndicator;
    Ref<SceneObject> missingVideoNote; // in its place when there is nothing to wait for; may be missing
    Ref<Button> shareVideoButton;
    Ref<Button> downloadButton;

    bool videoIsPlaying = false;
    bool videoIsJumping = false; // the player moves the scrubber

    static Template<SessionVideoView> StandardTemplate();
    void ConnectScrubber(Slider& slider);

    void SetModel(std::shared_ptr<SessionVideoViewModel> model);
    const std::shared_ptr<SessionVideoViewModel>& model() const { return model_; }

    void OnPlayButtonPressed() { PlayVideo(); }
    void OnPauseButtonPressed() { PauseVideo(); }
    void OnPlayerSpeedPressed();
    void OnVideoBackgroundPressed();
    void OnClosePressed();
    Task<void> OnShareButtonPressed();
    Task<void> OnDownloadButtonPressed();
    Task<void> OnDeletePressed();

    void ScrubberOnPointerDown();
    void ScrubberOnDrag();
    void ScrubberOnPointerUp();

    void PlayVideo();
    void PauseVideo();
    void MuteVideo();
    void UnmuteVideo();

    void ShowTintedForeground();
    Task<void> HideTintedForeground();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Task<void> SetupVideoPlayer();
    void HideControlsSoon();
    void ShowMissingVideoNote();
    void HandleFinishedVideo();
    void ShowPlayOrPauseButton();
    bool PauseIfPlaying();
    void ShowControlsToMovingMouse();

    Task<void> PlayTintedForegroundTransition(bool isShow);
    void SeekToScrubber();

    std::shared_ptr<SessionVideoViewModel> model_;
    glm::vec2 mousePosition_ {0};
};
