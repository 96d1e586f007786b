#pragma once

#include "engine/scene/Template.h"
#include "foundation/catalogue/SetupInstructionType.h"
#include "foundation/ui/View.h"
#include "gameframework/ingame/setup/GameSetupViewModel.h"

class AnimatedSetupInstruction;
class AutoUpdateCanvasScalerByScreenOrientation;
class CountdownDisc;
struct FrameInformation;
class Label;
class SceneRecordingManager;
class ShapeImage;
enum class ScreenOrientation;

// Shows how the set-up of the players goes: their boxes, a frame around each body, one hint; then the rule
// and the countdown. When that has ended, it tells the model that the set-up is complete.
class GameSetupView : public View {
public:
    enum class GameSetupRecordingEndCause { Unknown, SetupComplete, RecordingTimeout, ManualStop };

    // Set by the scene
    float countdownDuration = 4; // seconds: 3, 2, 1, GO!
    Ref<Label> textLabel;        // the rule, then the countdown
    Ref<Label> tipsLabel;
    Ref<SceneObject> closeButton;
    Ref<UIRectangle> containerRect; // where the camera's picture is seen
    Ref<SceneObject> blackBackground;
    std::shared_ptr<AudioClip> countdownAudio;
    Ref<SceneObject> boxContainer;
    std::vector<Ref<GameSetupBox>> boxes; // one for each player
    Ref<CountdownDisc> countdownDisc;     // behind the numbers; may be missing
    Template<AnimatedSetupInstruction> setupAnimation;
    Ref<SceneObject> customSetupCounter; // has an ICustomSetupCounter; may be missing
    bool hideCloseButton = false;
    bool followsPlayersWhileStablizing = false; // with the frames around them

    // What the players do meanwhile can be recorded, if that is wanted from afar.
    bool enableSetupRecording = true;
    int maxSetupRecordingSeconds = 30;
    Ref<SceneRecordingManager> recordingManager;
    static bool IsRecordingWanted(); // from afar, or by a developer

    // The usual one: for players who are seen from head to toe, or down to the hips.
    static Template<GameSetupView> StandardTemplate(
        int playerCount = 1, SetupInstructionType body = SetupInstructionType::FullBody);

    // It stands in the scene before there is a model: as long as the camera brings no picture.
    AsyncMessageBroker<> onCloseBeforeSetup;

    void SetupBindings(std::shared_ptr<GameSetupViewModel> model);

    void UpdateCloseButtonVisibility(bool isVisible);
    Task<void> OnTapCloseButton();
    bool OnBackPressed() override { return false; }
    Task<void> StartEnterTransition() override;

    void StartRecordingIfNeeded();
    Task<bool> StopRecordingIfNeeded(GameSetupRecordingEndCause endCause); // false if there was none

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    using SetupStage = GameSetupViewModel::SetupStage;

    void SetupBodyHintBoxes();
    void ShowBodyHintBox(int playerIndex, glm::vec2 center, glm::vec2 size, bool isPassing);
    void UpdateCanvasScaler();
    void FitContainerTo(const FrameInformation& frame);

    void ShowStage(SetupStage stage);
    void SetupViewForCalibrationMode();
    void SetupViewForCustomSetupStep();
    void SetupViewForTextMode();
    void DisplayRule();
    void DisplaySimpleRule();
    void StartCountdown();
    Task<void> ShowCountdownView(CancellationToken setup);
    void ShowCountdownText(const std::string& text);

    bool isRecordingEnabled() const;
    std::string setupRecordingFilename() const;
    Task<void> RecordStage(SetupStage stage);
    Task<void> StopRecordingLater(CancellationToken recording);
    Task<void> StopRecordingAfterTimeout();
    float secondsSinceStart() const;

    std::shared_ptr<GameSetupViewModel> viewModel_;
    std::vector<Ref<ShapeImage>> bodyRects_; // around the players' bodies
    Ref<AutoUpdateCanvasScalerByScreenOrientation> canvasScalerAutoUpdater_;
    ScreenOrientation currentOrientation_ {};
    double setupStartTime_ = 0; // in real seconds
    bool isRecording_ = false;
    Lifetime recordingTask_;
};
