/*
 * Runs a match from the players' set-up to the winner's screen. Opening the root view starts the
 * set-up, and beside it the loading of the wheel's figures. Once the set-up is completed,
 * PlayRounds repeats wheel, minigame, scoring and summary until a player has enough stars or
 * somebody stops. The rounds share the two totals, the list of played minigames and the tile's own
 * list, which FillWheel reorders. Every way out goes through EndMatch.
 */
#include "games/party/match/FirstToFiveViewManager.h"

#include "engine/async/TaskQueue.h"
#include "engine/async/Waits.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/interaction/Selectable.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/analytics/PartyEvents.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/View.h"
#include "gameframework/ingame/ARInputConfig.h"
#include "gameframework/ingame/setup/AnimatedSetupInstruction.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "games/party/analytics/PartyMetagameAnalyticsTracker.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/core/PartyGameUIManager.h"
#include "games/party/core/PartySetup.h"
#include "games/party/landing/Music.h"
#include "games/party/landing/PartyGameViewManager.h"
#include "games/party/match/FirstToFiveRootView.h"
#include "games/party/match/MetaGameSummaryView.h"
#include "games/party/match/RouletteWheelBehaviour.h"
#include "media/collage/CollageDefinition.h"
#include "media/collage/CollageExportView.h"
#include "media/collage/FirstToFivePartyCollage.h"
#include "pose/CvDetectionManager.h"
#include "pose/tracking/HoldOnToPlayers.h"

#include <algorithm>
#include <optional>

namespace Bomblin::Landing {

using TrackingValues = PartyMetagameAnalyticsTracker::FirstToFiveTrackingValues;

// Neither 0 nor 1, so a test such as "winner is not 1" holds for a tie too, and both players get
// their confetti.
constexpr int tie = 2;                   // in place of a player's index
constexpr float secondsToRecallRule = 3; // of a minigame that was played on this device before

// None in a rematch, whose start is not reported.
static TrackingValues* ActiveTrackingValues() {
    return PartyMetagameAnalyticsTracker::Instance()->GetActiveTracker<TrackingValues>();
}

// The template sets neither bestOfN nor setupConfig, so they keep their defaults: best of nine.
Template<BaseMetaGameViewManager> FirstToFiveViewManager::StandardTemplate() {
    return {"FirstToFive", [](SceneObject& object) -> BaseMetaGameViewManager& {
                FirstToFiveViewManager& match = object.Add<FirstToFiveViewManager>();
                match.templates = {FirstToFiveRootView::StandardTemplate(), PartySetupTemplate(),
                    RouletteWheelBehaviour::StandardTemplate(), MetaGameSummaryView::StandardTemplate(),
                    CollageExportView::StandardTemplate()};
                match.audioSource = AddMusic(object, "summary");
                match.gameEndSfx = Sound("winner");
                match.ruleCardTemplate = AnimatedSetupInstruction::StandardTemplate();
                return match;
            }};
}

void FirstToFiveViewManager::OnCreated() {
    // Inactive objects are searched too, as ShowCamera switches this very object off and on.
    arInput_ = ActiveScene().FindInChildren<ARInputConfig>(Search::InactiveToo);
}

void FirstToFiveViewManager::OpenRootView() {
    rootView_ = GetTemplate<FirstToFiveRootView>().Instantiate(object());
    // The handler looks up wheel_ at the time of the tap, so one subscription serves the new wheel
    // of each round. The controls are shown only after wheel_ has been set.
    rootView_->onTapSpin.Subscribe(*this, [this] { Forget(wheel_->StartSpinning()); });
    rootView_->onTapClose.Subscribe(*this, WhileBusy::Drop, [this] { return AskToLeave(); });
    Forget(OpenView(rootView_));
    SetPresenterActive(false); // its views would cover the camera's picture
    OpenGameSetupView();
    Forget(PreparePockets());
}

// Loading the figures for a whole wheel takes longer than a frame. During the set-up there is time for one
// after the other.
Task<void> FirstToFiveViewManager::PreparePockets() {
    // Goes through a copy, because FillWheel erases from and shuffles the tile's list, and that
    // can happen while this task waits for the next frame.
    for (const Activity& miniGame : std::vector(tile->miniGames)) {
        co_await NextFrame();
        if (!miniGame->pocketTemplate)
            continue;
        pockets_.push_back(miniGame->pocketTemplate);
        pockets_.back().prototype();
    }
}

// Camera and floor take turns: the floor would hide the camera's picture, so exactly one of them
// is active after each call.
void FirstToFiveViewManager::ShowCamera(bool isShown) const {
    arInput_->object().SetActive(isShown);
    rootView_->floor->SetActive(!isShown);
}

void FirstToFiveViewManager::OpenGameSetupView() {
    const Ref view = GetTemplate<GameSetupView>().Instantiate(object());
    view->destroyWhenClosed = true;
    ShowCamera(true);
    // Players are held on to only from the completed set-up onwards; until then the hold is
    // released, also when an earlier match had set it.
    HoldOnToPlayers(*arInput_->detectionManager, false);
    Analytics::StartGameSetup(*tile->game);
    if (TrackingValues* values = ActiveTrackingValues())
        values->SetSetupStarted();
    FirstToFivePartyCollage::Reset(true);

    setupModel_ = std::make_shared<GameSetupViewModel>(setupConfig, tile->game, arInput_->detectionManager);
    // Completion and the close button both have to get a true from End() before they act, so
    // neither goes on with a set-up that End() refuses to finish.
    setupModel_->setupStage.Subscribe(*this, [this, view](GameSetupViewModel::SetupStage stage) {
        if (stage != GameSetupViewModel::SetupStage::Completed || !setupModel_->End())
            return;
        Forget(CloseView(view));
        if (TrackingValues* values = ActiveTrackingValues())
            values->SetSetupCompleted();
        HoldOnToPlayers(*arInput_->detectionManager, true);
        Forget(PlayRounds());
    });
    setupModel_->onTapCloseButton.Subscribe(*this, [this] {
        if (!setupModel_->End())
            return;
        TrackMetagameCompleted("gameSetup");
        EndMatch();
    });
    setupModel_->playAudio.Subscribe(*this, [](const std::shared_ptr<AudioClip>& clip) { PlaySound(clip); });
    view->SetupBindings(setupModel_);
    view->object().Find<KeyboardController>()->onEscapeButton = view->closeButton->Find<Selectable>();
    Forget(OpenView(view));
}

// ---- Rounds ------------------------------------------------------------------------------------------

// Nobody has played it to its end on this device.
static bool IsNew(const ActivityBase& miniGame) {
    // ScoreRound adds a name when a round has been scored, so a minigame that was stopped midway
    // still counts as new.
    return std::ranges::count(
               PlayerPrefsStore::playedJambooPartyMiniGameIds(), GameIdMethods::Name(miniGame.id))
        == 0;
}

Task<void> FirstToFiveViewManager::PlayRounds() {
    // Handed to PlayMiniGameScene to set up the screens of each minigame. A minigame that was
    // finished here before gets the short rule card of three seconds; a new one keeps the
    // template's own duration. Without a rule card there is nothing to shorten.
    const auto prepare = [this](PartyGameUIManager& screens) {
        screens.autoDismissSummary = true;
        screens.stopGameAlert = PartyGameUIManager::StopGameAlert::JambooParty;
        screens.ruleCardTemplate = ruleCardTemplate;
        if (ruleCardTemplate && !IsNew(*screens.gameCore->activity))
            screens.ruleCardTemplate.Change(
                [](AnimatedSetupInstruction& card) { card.animationDuration = secondsToRecallRule; });
    };
    for (bool isGameEnded = false; !isGameEnded;) {
        const Activity miniGame = co_await OpenMiniGameSelectionView();
        const std::optional<MiniGameResult> result = co_await PlayMiniGameScene(miniGame, prepare);
        // Without a result, or after the stop button, the whole match ends and not just the round.
        if (!result || result->isEndedByStopButton) {
            if (ActiveTrackingValues())
                PartyMetagameAnalyticsTracker::Instance()->TrackQuitMetagame(miniGame->id);
            EndMatch();
            co_return;
        }
        // A round that has not ended gives no stars and no summary, and the wheel comes back. The
        // minigame was noted as played when it was picked, so it goes behind the unplayed ones.
        if (!result->hasEnded)
            continue;

        // The stars must be counted before the end is checked, and the summary needs both answers.
        // After the last summary the loop is over, but its view stays open, and its buttons lead
        // on from there.
        const int roundWinner = ScoreRound(*miniGame, *result);
        isGameEnded = CheckIsMetaGameEnded();
        co_await ShowMetagameSummaryView(miniGame, isGameEnded, roundWinner);
    }
}

Task<std::shared_ptr<ActivityBase>> FirstToFiveViewManager::OpenMiniGameSelectionView() {
    ShowCamera(true);
    wheel_ = GetTemplate<RouletteWheelBehaviour>().Instantiate(object());
    FillWheel(*wheel_);
    rootView_->ShowWheelControls(true);
    // Waits for the wheel's own state and not for the button, so the controls also go away when
    // the wheel is set off in another way.
    co_await Until([this] { return !wheel_->canSpin(); });
    rootView_->ShowWheelControls(false);

    // Pocket i was filled from miniGames[i], so the index is valid for the tile's list as long as
    // nothing reorders it between FillWheel and here.
    const auto [index] = co_await wheel_->selectedIndex.Next();
    const Activity pick = tile->miniGames[index];
    playedMiniGames.push_back(pick);
    co_await Delay(1);
    co_await Until([this] { return topView() == Ref<View>(rootView_); }); // a question may be open

    wheel_->object().Destroy();
    ShowCamera(false);
    co_return pick;
}

// The unplayed minigames come first, in any order; only their pockets can come up.
void FirstToFiveViewManager::FillWheel(RouletteWheelBehaviour& wheel) {
    std::vector<Activity>& miniGames = tile->miniGames;
    // Once all have been played the record is emptied, and each of them can come up again. With
    // six minigames this happens before the seventh wheel.
    if (playedMiniGames.size() >= miniGames.size())
        playedMiniGames.clear();
    for (const Activity& played : playedMiniGames)
        std::erase(miniGames, played);
    // Counted after the played ones are erased and before they are put back. Only the front part
    // is shuffled; the played ones follow in their order of play.
    const int unplayedCount = int(miniGames.size());
    Rng().Shuffle(miniGames);
    miniGames.insert(miniGames.end(), playedMiniGames.begin(), playedMiniGames.end());

    constexpr int pocketCount = RouletteWheelBehaviour::numberOfPocket;
    for (int i = 0; i < std::min(pocketCount, int(miniGames.size())); ++i)
        wheel.PopulatePocketInfoAtIndex(miniGames[i]->pocketTemplate, i, IsNew(*miniGames[i]));
    // If there were eight pockets and five unplayed minigames, 8 - 5 = 3 pockets would be locked.
    // With more unplayed minigames than pockets the difference is negative, and max makes it 0.
    wheel.SetNumberOfLockedPocket(std::max(pocketCount - unplayedCount, 0));
}

// Ends as soon as the dialog is open and its buttons are connected; it does not wait for the
// answer. The wheel may come to rest meanwhile, but OpenMiniGameSelectionView holds the pick back
// until the root view is on top again.
Task<void> FirstToFiveViewManager::AskToLeave() {
    const auto question = AlertDialogViewModel::JambooPartyEndGameAlert();
    const Ref<AlertDialogView> dialog = co_await OpenAlertDialog(question);
    question->onTapLeftButton.Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
    question->onTapRightButton.Subscribe(*dialog, [this] {
        if (ActiveTrackingValues())
            PartyMetagameAnalyticsTracker::Instance()->TrackQuitMetagame(tile->game->id);
        EndMatch();
    });
}

// Returns the winner of the round.
int FirstToFiveViewManager::ScoreRound(const ActivityBase& miniGame, const MiniGameResult& result) {
    // Both comparisons include equality, so 4:4 gives a star to each and returns `tie`, while 7:4
    // gives one to the left player and returns 0.
    const auto [left, right] = result.scores;
    if (left >= right)
        ++leftPlayerTotalScore;
    if (right >= left)
        ++rightPlayerTotalScore;
    const int winner = left == right ? tie : left > right ? 0 : 1;

    std::vector<std::string> everPlayed = PlayerPrefsStore::playedJambooPartyMiniGameIds();
    // Added without a look for an earlier entry; IsNew only asks whether the count is zero, so
    // repeats make no difference to it.
    everPlayed.emplace_back(GameIdMethods::Name(miniGame.id));
    PlayerPrefsStore::SetPlayedJambooPartyMiniGameIds(everPlayed);
    if (TrackingValues* values = ActiveTrackingValues())
        values->SetRoundCompleted(winner);
    return winner;
}

bool FirstToFiveViewManager::CheckIsMetaGameEnded() const {
    if (bestOfN % 2 == 0)
        Log(LogLevel::Warning, "Best of X configured to even number; ties are more likely...");
    // Best of nine needs (9 + 1) / 2 = 5 stars. Since a tied round gives a star to both, 4:4 can
    // become 5:5, and then the match itself is a tie.
    const int threshold = (bestOfN + 1) / 2;
    return std::max(leftPlayerTotalScore, rightPlayerTotalScore) >= threshold;
}

// ---- Results -----------------------------------------------------------------------------------------

static MetaGameSummaryView::WinnerType WinnerOf(int leftTotal, int rightTotal) {
    using enum MetaGameSummaryView::WinnerType;
    if (leftTotal == rightTotal)
        return Tie;
    return leftTotal > rightTotal ? PlayerOne : PlayerTwo;
}

Task<void> FirstToFiveViewManager::ShowMetagameSummaryView(
    Activity miniGame, bool isGameEnded, int roundWinner) {
    const Ref view = GetTemplate<MetaGameSummaryView>().Instantiate(object());
    view->playerOneScore->SetGameScore(leftPlayerTotalScore);
    view->playerTwoScore->SetGameScore(rightPlayerTotalScore);
    // Both must be set before the view is opened, as its OnStart reads their titles.
    view->miniGame = miniGame;
    view->metaGame = tile->game;
    view->onTapShowCollage.Subscribe(
        *this, WhileBusy::Drop, [this] { return ShowFirstToFiveMetagameCollage(); });
    view->onTapExit.Subscribe(*this, [this] { EndMatch(); });
    // The restart is published only if this call really ended the match, so a second tap does not
    // start two.
    view->onTapRematch.Subscribe(*this, [this] {
        if (EndMatch())
            restartMetaGame.Publish();
    });
    co_await OpenView(view);

    co_await Delay(0.5f);
    // The confetti has to come before the stars: SetCurrentStar makes the newest star glow only
    // where the confetti is active.
    if (roundWinner != 1)
        view->playerOneScore->PlayConfetti();
    if (roundWinner != 0)
        view->playerTwoScore->PlayConfetti();
    audioSource->PlayOnce(Sound("applause-short"));

    co_await Delay(0.5f);
    view->playerOneScore->SetCurrentStar(leftPlayerTotalScore);
    view->playerTwoScore->SetCurrentStar(rightPlayerTotalScore);
    audioSource->PlayOnce(Sound("star-1"));

    co_await Delay(isGameEnded ? 2.5f : 3);
    // Between rounds the view closes by itself. After the last round it stays and changes to the
    // winner's display.
    if (!isGameEnded) {
        Forget(CloseView(view));
        co_return;
    }
    view->TransitionToWinnerView(WinnerOf(leftPlayerTotalScore, rightPlayerTotalScore));
    audioSource->PlayOnce(gameEndSfx);
    // Only NotDue moves on to Due; any other state is left as it is, so a later match does not ask
    // for the survey anew.
    if (PlayerPrefsStore::shouldShowJambooPartyBetaSurvey.value() == PartyGameViewManager::NotDue)
        PlayerPrefsStore::shouldShowJambooPartyBetaSurvey.Set(PartyGameViewManager::Due);
    TrackMetagameCompleted("metagameCompleted");
}

Task<void> FirstToFiveViewManager::ShowFirstToFiveMetagameCollage() {
    const Ref view = GetTemplate<CollageExportView>().Instantiate(object());
    view->definition = {CompositionStrategy::Square2X1, FirstToFivePartyCollage::GetThumbnailComponents()};
    view->onTapBack.Subscribe(*this, [this, view] { Forget(CloseView(view)); });
    Analytics::TrackCollageExportViewed();
    co_await OpenView(view);
}

void FirstToFiveViewManager::TrackMetagameCompleted(const std::string& gameEndedOn) const {
    if (ActiveTrackingValues())
        PartyMetagameAnalyticsTracker::Instance()->TrackEndMetagameAndReset(gameEndedOn);
}

// Leave() decides whether this call is the one that ends the match. Only then does the floor
// replace the camera's picture, and only then may callers go on, as the rematch does.
bool FirstToFiveViewManager::EndMatch() {
    if (!Leave())
        return false;
    ShowCamera(false);
    return true;
}

} // namespace Bomblin::Landing
