#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Template.h"
#include "foundation/ui/View.h"
#include "foundation/ui/ViewModel.h"

class Button;
class KeyboardController;
class VideoPlayer;

class SetupVideoViewModel : public ViewModel {
public:
    explicit SetupVideoViewModel(bool isPartOfOnboarding) : isOnboarding(isPartOfOnboarding) {}

    const ReactiveProperty<bool> isOnboarding;
    AsyncMessageBroker<> onTapClose;
    AsyncMessageBroker<> onTapNext;
};

// The video that shows how one plays: as a part of the introduction, or for who wants to see it again.
class SetupVideoView : public View {
public:
    // Set by the template
    Ref<Button> skipButton;
    Ref<Button> closeButton;
    Ref<Button> nextButton;
    Ref<Button> replayButton;
    Ref<SceneObject> gradient; // this and the buttons cover the last picture of the video
    Ref<SceneObject> buttonContainer;
    Ref<VideoPlayer> mediaPlayer;
    Ref<KeyboardController> keyboardController; // may be missing

    static Template<SetupVideoView> StandardTemplate();

    void SetModel(std::shared_ptr<SetupVideoViewModel> model);
    const std::shared_ptr<SetupVideoViewModel>& model() const { return model_; }

    void SkipPressed();
    void NextPressed();
    void ClosePressed();
    void ReplayPressed();

    double GetPlayerProgress() const; // from 0 to 1

    bool OnBackPressed() override { return !model_->isOnboarding.value(); }

protected:
    void OnCreated() override;

private:
    void ShowEnd(bool isAtEnd);

    std::shared_ptr<SetupVideoViewModel> model_;
};
