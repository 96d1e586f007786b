/*
 * Shows a finished run: its level, stars, fruit and time, and the ways to go on. OnStart
 * subscribes to the model, and the session's arrival starts ShowRecord, which sets the metrics and
 * buttons first, plays the entrance and then lets the stars drop. The thumbnail is loaded apart
 * from this, whenever its path comes. The model's game, session and current level are dereferenced
 * without a check, so they have to be set before the view starts.
 */
#include "games/jump/bunnyhop/summary/JumpLevelSummaryView.h"

#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/render/Image.h"
#include "engine/render/Picture.h"
#include "engine/render/Texture.h"
#include "engine/scene/Ref.h"
#include "foundation/ui/KeyboardController.h"
#include "gameframework/views/history/SaveSessionVideo.h"
#include "games/jump/bunnyhop/levels/JumpLevelRecords.h"
#include "games/jump/bunnyhop/stars/JumpMetricsView.h"
#include "games/jump/bunnyhop/stars/StarsController.h"

#include <optional>

namespace BunnyHop {

void JumpLevelSummaryView::OnStart() {
    JumpLevelSummaryViewModel& model = *viewModel;
    if (background)
        background->Show(*model.game.value());
    // The path may come after the view has opened. Until then it is empty, and there is no file to
    // load.
    model.sessionThumbnailPath.Subscribe(*this, [this](const std::string& path) {
        if (!path.empty())
            Forget(ShowThumbnail(path));
    });
    model.showPrivacyTooltip.Subscribe(*this, [this](bool isShown) { tooltip->SetActive(isShown); });
    model.currentLevel.Subscribe(*this, [this](const LevelRef& level) {
        currentLevelNameLocalizedString->SetSmartStringArgument("levelName", level->name);
    });
    model.session.Subscribe(*this,
        [this](const std::shared_ptr<Session>& session) { Forget(ShowRecord(FromLocalSession(*session))); });
    model.isHighScore.Subscribe(*this, [this](bool isHighScore) { newRecordText->SetActive(isHighScore); });
    initialTransitionFeedbacks->Play();
}

// The record is taken by value because the task goes on after the delay, when the caller's
// temporary is gone.
Task<void> JumpLevelSummaryView::ShowRecord(JumpLevelRecord record) {
    const LevelRef level = viewModel->currentLevel.value();
    const bool isOutOfTime = record.endCause == BunnyHopEndCause::RanOutOfTime;
    starsController->object().SetActive(!isOutOfTime);
    gameOverSign->SetActive(isOutOfTime);
    recordMetricView->UpdateByRecord(*level, record);

    const std::optional<JumpScoringScheme> scheme = level->GetNextLevelScoringScheme(record);
    // The next goal shows only after a completed run that can still earn more. With no further
    // scheme the row is hidden and keeps its old numbers.
    nextMetricView->object().SetActive(record.completed() && scheme);
    if (scheme)
        nextMetricView->UpdateByScoringScheme(*scheme);
    ShowButtons(record.completed());

    // A run that was neither completed nor out of time has no entrance, so its stars are set
    // without a delay.
    if (record.completed() || isOutOfTime) {
        const Ref<EffectSequence> feedbacks = isOutOfTime ? loseFeedbacks : winFeedbacks;
        feedbacks->Play();
        // Waits until the row has grown to its full size; otherwise the stars would drop while it
        // is still scaling.
        co_await Delay(feedbacks->totalSeconds());
    }
    starsController->numberOfStars.Set(record.stars);
}

// A completed run with a next level shows that level's button and the plain replay. After the last
// level the plain replay stands alone and becomes the main button, and a run not completed shows
// only the primary replay.
void JumpLevelSummaryView::ShowButtons(bool isCompleted) {
    const LevelRef next = viewModel->nextLevel.value();
    const bool goesOn = isCompleted && next;
    const Ref<Button>& replayButton = isCompleted ? replayButtonWin : replayButtonLose;
    nextLevelButton->object().SetActive(goesOn);
    replayButtonWin->object().SetActive(isCompleted);
    replayButtonLose->object().SetActive(!isCompleted);
    if (next)
        nextLevelNameLocalizedString->SetSmartStringArgument("levelName", next->name);

    if (const Ref<KeyboardController> keys = object().Find<KeyboardController>()) {
        // The main button is known only now. It has to be registered before the selection is
        // initialized, or the selection could not start on it.
        keys->RegisterButton({goesOn ? nextLevelButton : replayButton, keys->initialSortOrder});
        keys->InitializeSelection();
    }
}

// Reading and decoding the file on a worker keeps the screen responsive. The texture and the view
// are touched only back on the main thread. The path is a copy, since the task outlives the call
// that passed it.
Task<void> JumpLevelSummaryView::ShowThumbnail(std::string path) {
    co_await OnWorker();
    const Image picture = Image::Load(path);
    co_await OnMainThread();
    thumbaialImage->picture = PictureRef(std::make_shared<Texture>(picture, Mipmaps::Made));
}

Task<void> JumpLevelSummaryView::ShareVideo() {
    // Disabled until the sharing has ended, so that a second tap cannot start it again.
    shareVideoButton->isInteractable = false;
    co_await Outcome(ShareSessionVideo(
        *this, viewModel->session.value()->localId, viewModel->game.value(), viewModel->isHighScore.value()));
    shareVideoButton->isInteractable = true;
}

Task<void> JumpLevelSummaryView::DownloadVideo() {
    // Has its own button to disable, so a download and sharing can run at the same time.
    saveVideoButton->isInteractable = false;
    co_await Outcome(SaveSessionVideo(
        *this, viewModel->session.value()->localId, viewModel->game.value(), viewModel->isHighScore.value()));
    saveVideoButton->isInteractable = true;
}

} // namespace BunnyHop
