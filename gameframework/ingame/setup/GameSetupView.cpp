/*
 * Follows the stage of a GameSetupViewModel and lays the canvas out to suit it. SetupBindings
 * hands the model its boxes, container and sound, then subscribes; from there ShowStage picks the
 * layout, ShowBodyHintBox moves the frames around the players and RecordStage starts or stops the
 * recording. The model drives the stages up to the countdown; the view, or a custom counter, then
 * sets Completed. Until a model is bound, viewModel_ is null, which OnFrame and OnTapCloseButton
 * allow for.
 */
#include "gameframework/ingame/setup/GameSetupView.h"

#include "engine/input/Keys.h"
#include "engine/motion/Tween.h"
#include "engine/render/Texture.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "foundation/Logger.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/RemoteConfigManager.h"
#include "foundation/configuration/Utils.h"
#include "foundation/scenetools/ScreenOrientationUtil.h"
#include "foundation/ui/scaling/AutoUpdateCanvasScalerByScreenOrientation.h"
#include "gameframework/ingame/setup/AnimatedSetupInstruction.h"
#include "gameframework/ingame/setup/CountdownDisc.h"
#include "gameframework/ingame/setup/FillLinesEvenly.h"
#include "gameframework/ingame/setup/GameSetupBox.h"
#include "gameframework/ingame/setup/ICustomSetupCounter.h"
#include "gameframework/ingame/setup/SetupHint.h"
#include "media/recording/SceneRecordingManager.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/FrameInformation.h"

#include <fmt/format.h>

// Of a canvas that is 720 units high
constexpr float ruleTextSize = 95;
constexpr float countdownTextSize = 250;
constexpr float hintBoxWidth = 6;
constexpr float hintBoxRadius = 12;

void GameSetupView::OnStart() {
    canvasScalerAutoUpdater_ = object().Find<AutoUpdateCanvasScalerByScreenOrientation>();
    UpdateCanvasScaler();
    // The frames are made from `boxes`, so the boxes must be in place by now; ShowBodyHintBox
    // ignores players until their frames exist.
    SetupBodyHintBoxes();
    if (enableSetupRecording && recordingManager)
        recordingManager->StartRecordingIfNeeded();
}

void GameSetupView::OnFrame() {
    if (ScreenOrientationUtil::orientation() != currentOrientation_)
        UpdateCanvasScaler();

    const SetupStage stage = viewModel_ ? viewModel_->setupStage.value() : SetupStage::Initializing;
    const bool canBeSkipped = stage == SetupStage::Calibrating || stage == SetupStage::Stablizing
        || stage == SetupStage::DisplayRule || stage == SetupStage::Countdown;
    if (canBeSkipped && !Utils::isProduction() && WentDown(Key::S))
        viewModel_->setupStage.Set(SetupStage::Completed);
}

void GameSetupView::UpdateCanvasScaler() {
    // Noted before the early return; otherwise OnFrame would call this again in each frame when
    // there is no scaler to update.
    currentOrientation_ = ScreenOrientationUtil::orientation();
    if (!canvasScalerAutoUpdater_)
        return;
    const glm::vec2 size = Screen::Current().size();
    const float aspect = size.x / size.y;
    if (currentOrientation_ == ScreenOrientation::Portrait)
        canvasScalerAutoUpdater_->portraitMatch = aspect < 9.0f / 16 ? 1 : 0;
    else
        canvasScalerAutoUpdater_->landscapeMatch = aspect < 16.0f / 9 ? 0.5f : 1;
    canvasScalerAutoUpdater_->UpdateCanvasScaler();
}

void GameSetupView::SetupBindings(std::shared_ptr<GameSetupViewModel> model) {
    viewModel_ = model;
    // The model gets its boxes, container and sound before anything is subscribed, since it
    // measures players against them as soon as poses arrive.
    model->containerRect = containerRect;
    model->countdownAudio = countdownAudio;
    model->boxes = boxes;
    model->followsPlayersWhileStablizing = followsPlayersWhileStablizing;
    // With both stages skipped, nobody has to stand anywhere, so neither boxes nor hint are shown.
    const bool isCalibrated = !model->config.skipCalibratingStage || !model->config.skipStablizingStage;
    boxContainer->SetActive(isCalibrated);
    tipsLabel->object().SetActive(isCalibrated);
    setupStartTime_ = Now().realSeconds();

    model->setupStage.Subscribe(*this, [this](SetupStage stage) { ShowStage(stage); });
    // A second subscription, as recording may have to await a stop; the layout above changes
    // without waiting for it.
    model->setupStage.Subscribe(
        *this, WhileBusy::Wait, [this](SetupStage stage) { return RecordStage(stage); });
    model->bodyInfo.Subscribe(
        *this, [this](int playerIndex, glm::vec2 center, glm::vec2 size, bool isPassing) {
            ShowBodyHintBox(playerIndex, center, size, isPassing);
        });
    if (const Ref<CvDetectionManager>& detection = model->cvDetectionManager)
        detection->captureCameraFrame.Subscribe(
            *this, [this](const FrameInformation& frame) { FitContainerTo(frame); });
    if (const Ref<SetupHint> hint = tipsLabel->object().Find<SetupHint>())
        hint->Follow(model);
}

// Places in the container are those of the picture, however much the camera sees to the sides.
void GameSetupView::FitContainerTo(const FrameInformation& frame) {
    const glm::vec2 size = frame.texture->size();
    if (const Ref<AspectRatioFitter> fitter = containerRect->object().Find<AspectRatioFitter>())
        fitter->aspectRatio = size.x / size.y;
}

// It has been there since before the camera's first picture.
Task<void> GameSetupView::StartEnterTransition() {
    canvasGroup().alpha = 1;
    co_return;
}

// ---- The frames around the players -------------------------------------------------------------------

void GameSetupView::SetupBodyHintBoxes() {
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        // Anchored to the container's upper left corner, from which the model's positions are
        // measured; the size of 1 x 1 lasts until the first pose.
        ShapeImage& bodyRect = AddFrame(*containerRect,
            {.width = hintBoxWidth,
                .cornerRadius = hintBoxRadius,
                .place = {.anchorMin = {0, 1}, .anchorMax = {0, 1}, .size = {1, 1}},
                .name = "BodyHintBox"});
        bodyRect.object().SetSiblingIndex(i);            // behind the players' numbers
        bodyRect.object().Add<GroupOpacity>().alpha = 0; // nobody was seen yet
        bodyRects_.push_back(bodyRect);
    }
}

void GameSetupView::ShowBodyHintBox(int playerIndex, glm::vec2 center, glm::vec2 size, bool isPassing) {
    if (playerIndex >= int(bodyRects_.size()))
        return;
    ShapeImage& bodyRect = *bodyRects_[std::size_t(playerIndex)];
    // A size of zero is the model's way to say that this player isn't seen.
    bodyRect.object().Find<GroupOpacity>()->alpha = size.x > 0 ? 1 : 0;
    bodyRect.rectangle().SetSizeDelta(size);
    // The model counts y downwards and the anchor counts it upwards: a centre of (300, 200) goes
    // to (300, -200).
    bodyRect.rectangle().SetAnchoredPosition({center.x, -center.y});
    bodyRect.look.outlineColor = isPassing ? white : Look::red;
}

// ---- What is seen in each stage ----------------------------------------------------------------------

void GameSetupView::ShowStage(SetupStage stage) {
    switch (stage) {
    case SetupStage::CustomMainSetupPreStep:
        // Time counts from here, so a secondary step before it is left out of the duration that is
        // reported.
        setupStartTime_ = Now().realSeconds();
        return SetupViewForCustomSetupStep();
    case SetupStage::CustomSecondarySetupPostStep:
        // Reported before the rule and the countdown, which therefore don't count as set-up time.
        Analytics::CompleteGameSetup(*viewModel_->activity, secondsSinceStart());
        return SetupViewForCustomSetupStep();
    case SetupStage::CustomSecondarySetupPreStep:
    case SetupStage::CustomMainSetupPostStep:
        return SetupViewForCustomSetupStep();
    case SetupStage::Calibrating:
        return SetupViewForCalibrationMode();
    case SetupStage::Stablizing:
        for (const Ref<GameSetupBox>& box : boxes)
            box->ShowPassAnimation();
        return;
    case SetupStage::DisplayRule:
        return DisplayRule();
    case SetupStage::Countdown:
        return StartCountdown();
    case SetupStage::Initializing:
    case SetupStage::Completed:
        return;
    }
}

void GameSetupView::SetupViewForCalibrationMode() {
    boxContainer->SetActive(true);
    tipsLabel->object().SetActive(true);
    textLabel->object().SetActive(false);
    closeButton->SetActive(!hideCloseButton);
    blackBackground->SetActive(true);
}

void GameSetupView::SetupViewForCustomSetupStep() {
    for (const Ref<ShapeImage>& bodyRect : bodyRects_)
        bodyRect->object().SetActive(false);
    boxContainer->SetActive(false);
    tipsLabel->object().SetActive(false);
    textLabel->object().SetActive(false);
    closeButton->SetActive(!hideCloseButton);
    blackBackground->SetActive(false);
}

void GameSetupView::SetupViewForTextMode() {
    boxContainer->SetActive(false);
    tipsLabel->object().SetActive(false);
    textLabel->object().SetActive(true);
    closeButton->SetActive(false);
    blackBackground->SetActive(true);
}

void GameSetupView::UpdateCloseButtonVisibility(bool isVisible) {
    // Kept in the field as well, because the later layouts for calibration and custom steps read
    // it; the text layout hides the button in any case.
    hideCloseButton = !isVisible;
    closeButton->SetActive(isVisible);
}

Task<void> GameSetupView::OnTapCloseButton() {
    if (!viewModel_) {
        onCloseBeforeSetup.Publish();
        co_return;
    }
    co_await StopRecordingIfNeeded(GameSetupRecordingEndCause::ManualStop);
    viewModel_->onTapCloseButton.Publish();
}

// ---- The rule and the countdown ----------------------------------------------------------------------

void GameSetupView::DisplayRule() {
    if (!viewModel_->activity->setupAnimation)
        return DisplaySimpleRule();
    AnimatedSetupInstruction& instruction = setupAnimation.Instantiate(containerRect->object());
    instruction.game = viewModel_->activity;
    instruction.object().DestroyAfter(instruction.animationDuration);
}

void GameSetupView::DisplaySimpleRule() {
    SetupViewForTextMode();
    if (countdownDisc)
        countdownDisc->object().SetActive(false);
    textLabel->color = white;
    textLabel->style.size = ruleTextSize;
    textLabel->SetText(viewModel_->activity->GetShortRuleText());
    // Comes after text and size, since the line count is measured with both.
    FillLinesEvenly(*textLabel);
}

void GameSetupView::StartCountdown() {
    // A custom counter takes over the whole countdown, including the step to Completed; its object
    // must have an ICustomSetupCounter.
    if (!customSetupCounter)
        return Forget(ShowCountdownView(viewModel_->cancellationSource));
    ICustomSetupCounter& counter = *customSetupCounter->Find<ICustomSetupCounter>();
    counter.game = viewModel_->activity;
    // Held weakly, so a counter that outlives the set-up neither keeps the model alive nor touches
    // it once it is gone.
    counter.counterDidEnded = [model = std::weak_ptr(viewModel_)] {
        if (const auto present = model.lock())
            present->setupStage.Set(SetupStage::Completed);
    };
    counter.StartCounter(countdownDuration);
}

Task<void> GameSetupView::ShowCountdownView(CancellationToken) {
    SetupViewForTextMode();
    textLabel->SetText("");
    textLabel->style.size = countdownTextSize;
    // Undoes the narrowing that FillLinesEvenly did for the rule, which was measured for another
    // text and size.
    textLabel->style.maximumWidth = TextStyle().maximumWidth;
    // One second less than the whole, so the ring is empty just as GO! appears: with 4, it runs
    // for 3.
    if (countdownDisc)
        countdownDisc->Start(countdownDuration - 1);
    // The loop below is then passed over. This task is started from the stage's own notification,
    // so without a pause Completed would be set while Countdown is still being told to the
    // subscribers.
    if (countdownDuration <= 0)
        co_await NextFrame();
    // With 4, the texts are 3, 2, 1 and GO!, one second each, and Completed follows after the
    // fourth.
    for (float left = countdownDuration; left > 0; --left) {
        ShowCountdownText(left == 1 ? "GO!" : fmt::format("{}", left - 1));
        co_await Delay(1);
    }
    viewModel_->setupStage.Set(SetupStage::Completed);
}

void GameSetupView::ShowCountdownText(const std::string& text) {
    textLabel->SetText(text);
    if (!countdownDisc)
        return;
    textLabel->color = Look::ink;
    textLabel->transform().SetLocalScale(glm::vec3(0.6f));
    Animate(LocalScaleOf(textLabel->object()), glm::vec3(1), {.seconds = 0.3f, .easing = Easing::OutBack});
    if (text == "GO!")
        countdownDisc->ShowGo();
}

// ---- Recording ---------------------------------------------------------------------------------------

bool GameSetupView::IsRecordingWanted() {
    return Utils::isEditor() || RemoteConfigManager::instance().remoteConfig.value().enableSetupRecording;
}

bool GameSetupView::isRecordingEnabled() const { return enableSetupRecording && IsRecordingWanted(); }

std::string GameSetupView::setupRecordingFilename() const { return viewModel_->localId + "_setup"; }

// Subtracted as doubles first, since a float would lose the fractions of a large clock value.
float GameSetupView::secondsSinceStart() const { return float(Now().realSeconds() - setupStartTime_); }

Task<void> GameSetupView::RecordStage(SetupStage stage) {
    // Completed is listed besides Countdown because the set-up can be skipped past the countdown;
    // if the recording has ended already, the second stop does nothing.
    if (stage == SetupStage::Initializing || stage == SetupStage::Calibrating)
        StartRecordingIfNeeded();
    else if (stage == SetupStage::Countdown || stage == SetupStage::Completed)
        co_await StopRecordingIfNeeded(GameSetupRecordingEndCause::SetupComplete);
}

void GameSetupView::StartRecordingIfNeeded() {
    // Needs a model, as its localId names the file; with an empty one nothing is recorded.
    if (!isRecordingEnabled() || !recordingManager || viewModel_->localId.empty() || isRecording_)
        return;
    isRecording_ = true;
    recordingManager->StartRecordingIfNeeded();
    // A fresh lifetime for each recording, since the last one was ended with its recording and the
    // timeout must belong to this one.
    recordingTask_ = Lifetime();
    Forget(StopRecordingLater(recordingTask_));
}

Task<void> GameSetupView::StopRecordingLater(CancellationToken) {
    co_await Delay(float(maxSetupRecordingSeconds));
    // Started as a task of its own: StopRecordingIfNeeded ends recordingTask_, the lifetime this
    // task runs under, and would cut itself off half-way.
    Forget(StopRecordingAfterTimeout());
}

Task<void> GameSetupView::StopRecordingAfterTimeout() {
    if (co_await StopRecordingIfNeeded(GameSetupRecordingEndCause::RecordingTimeout))
        Logger::Log("Stopped steup recording due to timeout");
}

Task<bool> GameSetupView::StopRecordingIfNeeded(GameSetupRecordingEndCause endCause) {
    if (!isRecordingEnabled() || !recordingManager || viewModel_->localId.empty() || !isRecording_)
        co_return false;
    // Cleared before the wait, so a tap, a timeout and a stage change that come together stop and
    // report the recording once; the later ones get false.
    isRecording_ = false;
    co_await recordingManager->StopRecordingIfNeeded(
        setupRecordingFilename(), SessionFileManager::Location::Temp, false);
    recordingManager->UnsetSceneRecorder();
    recordingTask_.End();
    Analytics::EndRecordingSetup(
        *viewModel_->activity, secondsSinceStart(), viewModel_->localId, NameOf(endCause));
    co_return true;
}
