/*
 * Leads the players through the screens around a minigame: set-up or rule card, stop button,
 * summary and exit. The state of the core decides which screen opens, and this class answers by
 * telling the core that the set-up is done or that the game stops. Every way out ends in
 * NavigateBackToHomeUIScene, which lets only the first one through. Questions lie on the view
 * stack, and the rule card waits until that stack is empty.
 */
#include "games/party/core/PartyGameUIManager.h"

#include "engine/async/ResultOrEmpty.h"
#include "engine/async/Waits.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/Keys.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "foundation/analytics/PartyEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"
#include "foundation/ui/AlertDialogView.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/setup/AnimatedSetupInstruction.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/ingame/summary/GameSummaryViewModel.h"
#include "gameframework/ingame/summary/JambooPartyGameSummaryView.h"
#include "games/party/art/PartyLook.h"
#include "games/party/core/PartyGameCore.h"
#include "media/files/PartyFileManager.h"

#include <string>
#include <utility>

namespace Bomblin {

constexpr int aboveScenery = DrawOrder::scores; // for players who look whether all of them is in the picture

void PartyGameUIManager::OnStart() {
    OpenScreensBy(gameCore->state());
    gameSetupView->UpdateCloseButtonVisibility(false);
}

CameraGameCore& PartyGameUIManager::core() const { return *gameCore; }

// The set-up has no close button. The back key is the way out for one whose friend or camera never comes.
void PartyGameUIManager::OnFrame() {
    // Noted before the base class handles the frame, which may close the question on this very key
    // press. Asked afterwards, the stack would be empty and the same press would open the question
    // again.
    const bool isAsking = ruleCard_ && !viewStack.empty();
    ViewManager::OnFrame();
    if (isAsking || !WentDown(Key::Escape) || gameCore->state().value() >= GameState::Playing)
        return;
    // On the card a match may be at stake, so it asks first. In the set-up before it, the key
    // leaves at once.
    if (ruleCard_)
        Forget(OpenStopGameAlertView());
    else
        NavigateBackToHomeUIScene();
}

void PartyGameUIManager::NavigateBackToHomeUIScene() {
    // The timer of the summary, its button and the back key can all get here; listeners of
    // onExitGame hear of it once.
    if (hasExited_)
        return;
    hasExited_ = true;
    if (setupModel())
        setupModel()->End();
    onExitGame.Publish();
}

Task<void> PartyGameUIManager::OpenGameSetupView() {
    // An inactive set-up view means that the players are known to be there: only the card is
    // shown, if there is one.
    if (!gameSetupView->object().IsActive()) {
        if (ruleCardTemplate)
            co_await ShowRuleCard();
        // Leaving from the card closes the question, which lets ShowRuleCard finish. Without this
        // check the game would start after the exit.
        if (!hasExited_)
            gameCore->OnInitialSetupDone();
        co_return;
    }

    const std::shared_ptr<GameSetupViewModel> model = BeginSetup();
    using SetupStage = GameSetupViewModel::SetupStage;
    // Until the rule is shown, the camera's picture lies above the scenery; from then on it has
    // the order it had when the set-up began.
    model->setupStage.Subscribe(*this,
        [picture = gameCore->videoInputCanvas, usual = gameCore->videoInputCanvas->order](
            SetupStage stage) { picture->order = stage < SetupStage::DisplayRule ? aboveScenery : usual; });
    gameSetupView->SetupBindings(model);
    co_await OpenView(gameSetupView);
}

Task<void> PartyGameUIManager::ShowRuleCard() {
    const int order = gameSetupView->canvas().order + liftedOrder;
    const Ref screen =
        AddScreen(object(), {.name = "RuleCard", .order = order, .referenceResolution = {1280, 720}});
    // If the card lies at 110, views opened from now on start at 111. The old order is put back
    // once the card is done.
    const int usualOrder = std::exchange(baseSortingOrder, order + 1); // the question lies before the card
    AnimatedSetupInstruction& card = ruleCardTemplate.Instantiate(screen->object());
    card.game = gameCore->activity;
    // From here on, OnFrame takes the back key as a wish to leave the card.
    ruleCard_ = card;
    co_await Delay(card.animationDuration);
    // A question still open when the animation ends holds the game back. If the players choose to
    // stay, it starts as soon as the question is closed.
    co_await Until([this] { return viewStack.empty(); });
    baseSortingOrder = usualOrder;
    screen->object().Destroy();
    gameCore->audioSourceManager->soundEffect->PlayOnce(gameSetupView->countdownAudio);
}

// ---- In the game -------------------------------------------------------------------------------------

Task<void> PartyGameUIManager::OpenGameControlView() { return OpenStopButton(controlViewTemplate); }

void PartyGameUIManager::OnTapGameControlViewStopButton() {
    // A tap after the end of the game opens no question.
    if (gameCore->IsPlaying())
        CameraGameUIManager::OnTapGameControlViewStopButton();
}

// Ends the match, too.
Task<void> PartyGameUIManager::StopGameAfter(Ref<AlertDialogView> dialog) {
    Analytics::TrackMetagameEndedEarly(gameCore->activity->id);
    co_await dialog->Close();
    gameCore->isEndedByStopButton = true; // also if the time ran out while the question stood
    // Before Playing there is no round to end and no summary to show, so it goes straight home.
    if (gameCore->state().value() < GameState::Playing)
        NavigateBackToHomeUIScene();
    else
        StopGame();
}

// ---- After the game ----------------------------------------------------------------------------------

Task<void> PartyGameUIManager::OpenGameSummaryView() {
    // Without a summary the end of the game is the exit.
    if (!summaryViewTemplate) {
        NavigateBackToHomeUIScene();
        co_return;
    }

    JambooPartyGameSummaryView& view = summaryViewTemplate.Instantiate(object());
    const auto model = std::make_shared<GameSummaryViewModel>(gameCore->activity, gameCore->session);
    // Not awaited, so the scores appear at once and the picture and video follow when they are
    // found. The task shares the model and keeps it alive.
    Forget(FindSessionFiles(model));
    view.SetModel(model);
    model->onTapCloseButton.Subscribe(*this, [this] { OnTapGameSummaryViewCloseButton(); });
    co_await OpenView(view);

    if (autoDismissSummary) {
        co_await Delay(float(summaryScreenDuration));
        // Harmless if the players have closed the summary in the meantime, as the first exit
        // counts.
        NavigateBackToHomeUIScene();
    }
}

Task<void> PartyGameUIManager::FindSessionFiles(std::shared_ptr<GameSummaryViewModel> model) {
    const PartyFileManager& files = *PartyFileManager::Instance();
    const auto thumbnailSearch =
        files.GetSessionVideoThumbnail(gameCore->session->localId, gameCore->recordingQuality());
    const auto videoSearch = files.GetSessionVideo(gameCore->session->localId, gameCore->recordingQuality());
    // A search without a result leaves its path unset, and the video is still looked for when
    // there is no thumbnail.
    if (const auto thumbnail = co_await ResultOrEmpty(thumbnailSearch))
        model->sessionThumbnailPath.Set(thumbnail->string());
    if (const auto video = co_await ResultOrEmpty(videoSearch))
        model->sessionVideoPath.Set(video->string());
}

} // namespace Bomblin
