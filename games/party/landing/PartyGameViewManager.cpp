/*
 * Runs the party's screens: landing view, onboarding, instruction video, list of metagames, popup
 * and the hand-over to a metagame's own manager. Views only publish taps; the handlers subscribed
 * here open and close them. A handler may fire after its view was left, so several first compare
 * it with topView(). Whoever covers the list switches its interaction off and must switch it on
 * again when done, or the player is stuck. Player preferences decide which surveys and dialogues
 * appear on arrival.
 */
#include "games/party/landing/PartyGameViewManager.h"

#include "engine/async/TaskQueue.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "foundation/analytics/PartyEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "gameframework/managers/LoadHome.h"
#include "gameframework/views/landing/GameInstructionsView.h"
#include "gameframework/views/landing/GameInstructionsViewModel.h"
#include "games/party/analytics/MetagameType.h"
#include "games/party/analytics/PartyMetagameAnalyticsTracker.h"
#include "games/party/landing/BaseMetaGameDetailsView.h"
#include "games/party/landing/BaseMetaGameViewManager.h"
#include "games/party/landing/JambooPartyLandingView.h"
#include "games/party/landing/JambooPartyOnboardingDialogueView.h"
#include "games/party/landing/MetaGameListView.h"
#include "games/party/landing/PartyMetaGameTile.h"
#include "home/survey/SurveyManager.h"

namespace Bomblin::Landing {

Task<void> PartyGameViewManager::OpenPartyLandingView() {
    JambooPartyLandingView& view = GetTemplate<JambooPartyLandingView>().Instantiate(object());
    view.onTapBack.Subscribe(*this, [this] { Forget(LoadHomeUIScene()); });
    // WhileBusy::Drop ignores further taps while the task of an earlier one is running, so a
    // double tap doesn't open two views.
    view.onTapWatchVideo.Subscribe(*this, WhileBusy::Drop, [this] { return OpenInstructionVideoView(); });
    view.onTapPlay.Subscribe(*this, WhileBusy::Drop, [this] { return OpenMetaGameListView(); });
    co_await OpenView(view);

    // At most one survey starts per visit, and one that is due goes first. Its outcome replaces
    // Due, so it doesn't return; the other is marked as shown however it ends.
    if (PlayerPrefsStore::shouldShowJambooPartyBetaSurvey.value() == Due)
        PresentBetaSurvey();
    else if (!PlayerPrefsStore::shownJambooPartyRemovalSurvey.value())
        StartSurvey(
            betaEmailSurveyTemplate, [](bool) { PlayerPrefsStore::shownJambooPartyRemovalSurvey.Set(true); });
    co_await ShowOnboardingAlertDialogueIfNeeded();
}

Task<void> PartyGameViewManager::ShowOnboardingAlertDialogueIfNeeded() {
    if (PlayerPrefsStore::shownJambooPartyOnboardingDialogue.value())
        co_return;
    const Ref dialog = GetTemplate<JambooPartyOnboardingDialogueView>().Instantiate(object());
    Forget(OpenView(dialog));
    // A survey may have been started just before. The dialogue then goes one above its canvas, for
    // example 11 over 10, so that it can be confirmed first.
    if (const Ref<SurveyManager> survey = ActiveScene().FindInChildren<SurveyManager>())
        dialog->canvas().order = survey->object().Find<Canvas>()->order + 1;
    co_await dialog->didTapConfirmButton.Next();
    co_await CloseView(dialog);
    // Stored after the confirmation, so a player who leaves before confirming gets the dialogue
    // again next time.
    PlayerPrefsStore::shownJambooPartyOnboardingDialogue.Set(true);
}

Task<void> PartyGameViewManager::LoadHomeUIScene() {
    if (isLeaving_)
        co_return;
    // Never reset: once leaving has begun, further back taps do nothing instead of loading the
    // home scene twice.
    isLeaving_ = true;
    co_await LoadHome(ActiveScene().name);
}

Task<void> PartyGameViewManager::OpenInstructionVideoView() {
    audioSource->Pause();
    const Ref view = GetTemplate<GameInstructionsView>().Instantiate(object());
    view->SetModel(std::make_shared<GameInstructionsViewModel>(game));
    // Both buttons of the video share this. The result tells whether this call closed the view, so
    // a second tap neither resumes the music twice nor opens a second list.
    const auto close = [this, view] {
        if (topView() != Ref<View>(view))
            return false; // it was closed already
        Forget(CloseView(view));
        audioSource->Resume();
        return true;
    };
    view->model()->onTapClose.Subscribe(*this, close);
    view->model()->onTapPlay.Subscribe(*this, [this, close] {
        if (close())
            Forget(OpenMetaGameListView());
    });
    Analytics::TrackTappedPartyQuestionMark();
    co_await OpenView(view);
}

// ---- Metagames ---------------------------------------------------------------------------------------

Task<void> PartyGameViewManager::OpenMetaGameListView() {
    const Ref list = GetTemplate<MetaGameListView>().Instantiate(object());
    list->onTapBack.Subscribe(*this, [this, list] { Forget(CloseView(list)); });
    list->onTapTile.Subscribe(*this, [this, list](const Ref<PartyMetaGameTile>& tile) {
        // A tap that arrives when another view is already on top is ignored, so one tile can't
        // open two popups.
        if (topView() != Ref<View>(list))
            return; // it was left already
        if (tile->metaGamePopupView)
            Forget(OpenMetaGamePopupView(tile, list));
        else
            TransitionToMetaGameViewManager(tile, list);
    });
    co_await OpenView(list);
}

Task<void> PartyGameViewManager::OpenMetaGamePopupView(
    Ref<PartyMetaGameTile> tile, Ref<MetaGameListView> list) {
    const MetagameType type = MetagameTypeExtensions::GetMetagameTypeFromGameId(tile->game->id);
    PartyMetagameAnalyticsTracker::Instance()->TrackViewMetagame(type);
    // Hides the list's back button and blocks its input while the popup is up;
    // EnableMetagameListView undoes both in close.
    list->ToggleUIElements();
    list->UpdateGalleryInteractionStatus(false);

    const Ref popup = tile->metaGamePopupView.Instantiate(object());
    // The popup's OnStart reads the tile, so it is set right after instantiating and before the
    // view is opened.
    popup->tile = tile;
    const auto close = [this, popup, list] {
        if (topView() != Ref<View>(popup))
            return false; // it was answered already
        Forget(CloseView(popup));
        EnableMetagameListView(*list);
        return true;
    };
    popup->onTapClose.Subscribe(*this, close);
    popup->onTapStart.Subscribe(*this, [=, this](const std::shared_ptr<ActivityBase>&) {
        // Closing comes first because it switches the list on again; the transition then switches
        // it off for the metagame. In the other order the list would take input underneath the
        // running metagame.
        if (!close())
            return;
        TransitionToMetaGameViewManager(tile, list);
        PartyMetagameAnalyticsTracker::Instance()->TrackStartMetagame(type);
    });
    PlaySound(Sound("panel-open"));
    co_await OpenView(popup);
}

void PartyGameViewManager::TransitionToMetaGameViewManager(
    const Ref<PartyMetaGameTile>& tile, const Ref<MetaGameListView>& list) {
    // A placeholder has nothing to play, so it leads to a survey even if the tile has a view
    // manager.
    if (tile->game && tile->game->id == GameId::Placeholder) {
        TransitionToPlaceholderTileSurvey(list);
        return;
    }
    // Leaving before the list is switched off keeps it usable when a tile has nothing to start.
    if (!tile->viewManager)
        return;

    list->UpdateGalleryInteractionStatus(false);
    // The metagame becomes a sibling of this manager, not its child. Its presenter, tile and
    // sorting order are handed over directly afterwards.
    BaseMetaGameViewManager& metagame = tile->viewManager.Instantiate(*object().parent());
    metagame.presenter = *this;
    metagame.tile = tile;
    metagame.eventSystem = eventSystem;
    // Its views start one above the current top view, so with that at order 3 they begin at 4.
    metagame.baseSortingOrder = topView()->canvas().order + 1;
    metagame.allViewsAreClosed.Subscribe(*this, [list] { list->UpdateGalleryInteractionStatus(true); });
    // A restart runs the whole transition again and makes a new manager from the same tile, so no
    // state is carried over from the previous round.
    metagame.restartMetaGame.Subscribe(*this, [=, this] { TransitionToMetaGameViewManager(tile, list); });
}

void PartyGameViewManager::EnableMetagameListView(MetaGameListView& list) {
    list.ToggleUIElements();
    list.UpdateGalleryInteractionStatus(true);
}

// ---- Surveys -----------------------------------------------------------------------------------------

void PartyGameViewManager::StartSurvey(
    const Template<SurveyManager>& survey, const std::function<void(bool isCompleted)>& whenOver) {
    SurveyManager& panel = survey.Instantiate();
    // Skipping and terminating both count as not completed. The callbacks are subscribed before
    // StartSurvey, so an early end isn't missed.
    panel.onSkipSurvey.Subscribe(*this, [whenOver] { whenOver(false); });
    panel.onTerminateSurvey.Subscribe(*this, [whenOver] { whenOver(false); });
    panel.onCompleteSurvey.Subscribe(*this, [whenOver] { whenOver(true); });
    panel.StartSurvey();
}

void PartyGameViewManager::PresentBetaSurvey() {
    StartSurvey(betaSurveyTemplate, [](bool isCompleted) {
        PlayerPrefsStore::shouldShowJambooPartyBetaSurvey.Set(isCompleted ? Completed : Skipped);
    });
}

void PartyGameViewManager::TransitionToPlaceholderTileSurvey(const Ref<MetaGameListView>& list) {
    list->ToggleUIElements();
    list->UpdateGalleryInteractionStatus(false);
    // The list comes back however the survey ends, as its outcome is not looked at.
    StartSurvey(betaEmailSurveyTemplate, [list](bool) { EnableMetagameListView(*list); });
}

} // namespace Bomblin::Landing
