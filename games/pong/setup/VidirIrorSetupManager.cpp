/*
 * Walks the player through the set-up as a chain of coroutines: a flow awaits a step, the step
 * enters a state and shows a view, and the view's answer decides whether the flow goes on.
 * UpdateMode writes the chosen mode to the bridge's set-up config, the runtime config and the
 * connection config, so that the three agree. The state drives more than the picture, since the
 * core's three set-up parts wait on it. Once a match has started, its mode and any invitation code
 * are stored for a replay, and OnStart reads them back in the next scene.
 */
#include "games/pong/setup/VidirIrorSetupManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "foundation/analytics/PongEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/Utils.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/tiles/GameTile.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "games/pong/Alerts.h"
#include "games/pong/PongText.h"
#include "games/pong/SpacePong.h"
#include "games/pong/court/VidirIrorWallAnimation.h"
#include "games/pong/match/VidirIrorOverlayTextManager.h"
#include "games/pong/setup/VidirIrorOpponentJoinedView.h"
#include "games/pong/setup/VidirIrorPlayOnlineLandingView.h"
#include "games/pong/setup/VidirIrorPlayWithFriendsInviteView.h"
#include "games/pong/setup/VidirIrorPlayWithFriendsJoinView.h"
#include "games/pong/setup/VidirIrorSetupBodyAndHandView.h"
#include "games/pong/setup/VidirIrorSetupScreenNameView.h"
#include "games/pong/setup/VidirIrorWaitingForOpponentView.h"
#include "pose/CvDetectionManager.h"

namespace VidirIror {

using Self = VidirIrorSetupManager;
using ConnectionMode = PhotonConnectionConfig::Mode;

static constexpr float musicVolume = 0.6f; // a friend's voice has to get through

void VidirIrorSetupManager::OnStart() {
    SetupARGameCoreUIManagerBindings();
    // This has to be done before the flow begins, because TriggerPlayOnline takes its first mode
    // from the config that is filled here.
    DecodeRestartData();
    connectionManager->expectedPlayerCustomPropertyKeys =
        VidirIrorPlayerConfig::PhotonCustomPropertyKey::expectedPropertyKeys;
}

// ---- The mode ----------------------------------------------------------------------------------------

static ConnectionMode ConnectionModeFor(const VidirIrorSetupConfig& config) {
    using Mode = VidirIrorSetupConfig::Mode;
    // Replacement wins over an online mode: a quick match with a replaced opponent gives Local
    // here, and so PlayerVsComputer in GameModeFor.
    if (config.isPlayLocally() || config.isOpponentReplacedByComputer)
        return ConnectionMode::Local;
    if (config.mode == Mode::OnlineQuickMatch)
        return ConnectionMode::EloRatingBasedQuickMatch;
    return config.mode == Mode::PlayWithFriendsInvite ? ConnectionMode::PlayWithFriendsInvite
                                                      : ConnectionMode::PlayWithFriendsJoin;
}

// Practice is asked for first because no connection mode stands for it, so the test below could
// not tell it from a match against the computer.
static VidirIrorGameMode GameModeFor(const VidirIrorSetupConfig& config) {
    if (config.mode == VidirIrorSetupConfig::Mode::Practice)
        return VidirIrorGameMode::Practice;
    return ConnectionModeFor(config) == ConnectionMode::Local ? VidirIrorGameMode::PlayerVsComputer
                                                              : VidirIrorGameMode::PlayerVsPlayer;
}

void VidirIrorSetupManager::UpdateMode(
    std::optional<Mode> mode, std::optional<bool> isOpponentReplacedByComputer) {
    // Read before the bridge gets the new config, since the steps below compare the old value with
    // the new one to act only on a change.
    const bool wasReplaced = setupConfig().isOpponentReplacedByComputer;
    VidirIrorSetupConfig config {mode.value_or(setupConfig().mode)};
    // Thrown before anything is written, so a refused mode leaves the configs and the connection
    // as they were.
    if (!config.isPlayLocally() && !config.isPlayOnline())
        throw std::logic_error("There is no way to play the mode " + std::string(NameOf(config.mode)));
    // Only an online mode can have its opponent replaced. With quick match already replaced,
    // leaving both arguments out keeps true, while changing to Practice gives false.
    config.isOpponentReplacedByComputer =
        config.isPlayOnline() && isOpponentReplacedByComputer.value_or(wasReplaced);

    quantumRuntimeConfig.gameMode = GameModeFor(config);
    // The opponent is made up only when the replacement begins, so later calls keep the same one.
    // It is made before the config is set, so that those who react to the config can already find
    // it.
    if (config.isOpponentReplacedByComputer && !wasReplaced) {
        bridge->playersConfigManager->GenerateRandomRemotePlayerConfig();
        Logger::Log("VidirIrorSetupManager: Opponent replaced by computer");
    }
    bridge->setupConfig.Set(config);
    // Must stay ahead of the reading of the connection config below; otherwise the copy would
    // write old values back over whatever the reset has changed.
    if (config.isOpponentReplacedByComputer)
        connectionManager->ShutdownAndReset();

    // A copy is changed and then set as a whole, so both fields change together and the rest, such
    // as the invitation codes, is kept.
    PhotonConnectionConfig connection = connectionManager->connectionConfig.value();
    connection.mode = ConnectionModeFor(config);
    // The computer counts as a player: a local match against it expects 2, and only practice
    // expects 1.
    connection.expectedNumberOfPlayers = config.mode == Mode::Practice ? 1 : 2;
    connectionManager->connectionConfig.Set(connection);

    // Connecting comes last, when the connection config again holds the new mode and number of
    // players.
    if (wasReplaced && !config.isOpponentReplacedByComputer) {
        connectionManager->EnsureConnect();
        Logger::Log("VidirIrorSetupManager: Undo opponent replaced by computer");
    }
}

void VidirIrorSetupManager::SetIsOpponentReplacedByComputer(bool isReplaced) {
    // Only the replacing is tracked, not its undoing.
    if (isReplaced)
        Analytics::TrackVidirIrorOpponentReplaced();
    UpdateMode(std::nullopt, isReplaced);
}

// Passes false outright, because leaving the argument out would keep an earlier replacement.
// UpdateMode connects only when it undoes a replacement, so the call here covers the other cases;
// after an undone replacement both calls are made.
void VidirIrorSetupManager::PrepareOnline(Mode mode) {
    UpdateMode(mode, false);
    connectionManager->EnsureConnect();
}

// ---- What is seen ------------------------------------------------------------------------------------

void VidirIrorSetupManager::UpdateScene(const SceneParts& parts) {
    // A part that the caller doesn't name is false and is switched off, so each step has to name
    // all it needs, even what the step before already showed.
    arGameCoreGameUIManager->gameSetupView->object().SetActive(parts.arGameCoreSetupView);
    arGameCoreGameUIManager->gameSetupView->UpdateCloseButtonVisibility(false); // the views have their own
    arGameCore->videoInputCanvas->object().SetActive(parts.cameraPicture);
    arGameCore->camera->object().SetActive(parts.cameraPicture);
    gameRoot->SetActive(parts.gameView);
    // The landing view asks for neither picture nor game and so gets the backdrop; the body and
    // hand view shows the camera's picture and does not.
    backdrop->SetActive(!parts.cameraPicture && !parts.gameView);

    // This may be called from within the camera's own event.
    CallAfter(0, [this, parts] { arGameCore->detectionManager->object().SetActive(parts.arGameCoreInput); });

    // Not awaited, so a view can open while the walls move. TriggerStartGame waits for the end of
    // the movement before it starts the match.
    if (parts.gameView)
        Forget(wallAnimation->AnimateWalls(setupConfig().mode == Mode::Practice, parts.resetsGameView));
    UpdateMusic(parts.gameView);
}

// Called on each change of scene parts. Music that already plays is left alone, so one piece runs
// on from the waiting for an opponent into the match; a step without the game view stops it, and
// the next one with it draws a clip anew.
void VidirIrorSetupManager::UpdateMusic(bool isWanted) {
    AudioSource& music = *arGameCore->audioSourceManager->backgroundAudio;
    if (!isWanted) {
        music.Stop();
    } else if (!music.IsPlaying()) {
        // Needs at least one clip, since at() accepts no index into an empty list.
        music.SetClip(backgroundMusicClips.at(Rng().Below(backgroundMusicClips.size())));
        music.SetLooping(true);
        music.SetVolume(musicVolume);
        music.Play();
    }
}

// Shows a view, waits for its one answer and takes it down again. The view must have an Action
// type and an actions broker that publishes it.
template <class Shown>
Task<typename Shown::Action> VidirIrorSetupManager::PresentView(Ref<Shown> view, Animated animated) {
    const auto answer = view->actions.Next(); // first: it may come while the view opens
    const Task<void> opening = OpenView(view, animated);
    // Called before the opening has ended, so the view can already answer while it is still moving
    // in. Such an answer is held until the opening is over.
    view->Present();
    co_await opening;
    const auto [action] = co_await answer;
    view->Dismiss();
    // Anything still lying over the view, such as an alert, goes at once, before the view itself
    // begins to close.
    co_await CloseViewsAbove(view, Animated::No);
    // Not awaited, so the next step can open its view while this one is still closing.
    Forget(CloseView(view, animated));
    co_return action;
}

// A lost connection is told, and ends the step as if the player had gone back.
template <class Shown> Task<bool> VidirIrorSetupManager::PresentStep(Ref<Shown> view, Animated animated) {
    const auto action = co_await PresentView(view, animated);
    if (action == Shown::Action::ConnectionError)
        co_await TriggerError(ErrorType::ConnectionError);
    // Every answer but Next gives false. After ConnectionError the alert has been closed by then,
    // so the caller can simply go back a step.
    co_return action == Shown::Action::Next;
}

// ---- The flows ---------------------------------------------------------------------------------------

void VidirIrorSetupManager::TriggerSetup() {
    // A flow starts only out of Pending, so a second call can't run a second chain of steps beside
    // the first.
    if (!state_.Expect(State::Pending))
        return;
    const GameId gameId = arGameCore->activity->id;
    if (gameId == GameId::VidirIrorPlayerVsPlayer) {
        Forget(TriggerPlayOnline());
    } else if (gameId == GameId::VidirIrorPlayerVsComputer || gameId == GameId::VidirIrorPractice) {
        // A local game's id already names its mode. The online branch leaves the config alone, so
        // that a mode restored for a replay is still there.
        UpdateMode(gameId == GameId::VidirIrorPractice ? Mode::Practice : Mode::PlayerVsComputer);
        Forget(TriggerPlayLocal());
    } else {
        Logger::LogError(
            fmt::format("VidirIrorSetupManager: Unexpected gameId {}", GameIdMethods::Name(gameId)));
    }
}

Task<void> VidirIrorSetupManager::TriggerPlayLocal() {
    if (co_await TriggerSetupBodyAndHandView())
        co_await TriggerStartGame();
    else
        TriggerExit();
}

// After a replay the mode is known, and leads straight back to where the last match was arranged.
Task<void> VidirIrorSetupManager::TriggerPlayOnline() {
    if (!co_await TriggerSetupScreenNameViewIfNeeded())
        co_return TriggerExit();
    std::optional<Mode> mode = setupConfig().mode;
    if (!setupConfig().isPlayOnline())
        mode = co_await TriggerPlayOnlineLandingView();
    // A failed attempt leads back to the landing view, and only leaving that view ends the loop.
    // Closing the body view in a quick match, for example, gives false, then the landing view
    // opens, and Back there gives no mode and so the exit.
    while (mode) {
        const bool hasOpponent = *mode == Mode::OnlineQuickMatch ? co_await TriggerPlayOnlineQuickMatch()
                                                                 : co_await TriggerPlayWithFriends(*mode);
        if (hasOpponent)
            co_return co_await TriggerStartGame();
        mode = co_await TriggerPlayOnlineLandingView();
    }
    TriggerExit();
}

Task<bool> VidirIrorSetupManager::TriggerPlayOnlineQuickMatch() {
    PrepareOnline(Mode::OnlineQuickMatch);
    // Each step runs only if the one before gave true, so a player who closes the body view never
    // enters the waiting.
    co_return co_await TriggerSetupBodyAndHandView() && co_await TriggerWaitingForOpponentView()
        && co_await TriggerOpponentJoinedView();
}

// A player who turns back on the way is asked for a friend again.
Task<bool> VidirIrorSetupManager::TriggerPlayWithFriends(Mode mode) {
    while (co_await TriggerPlayWithFriendsView(mode)) {
        // Unlike in a quick match, the friend is found before the body is looked for. If a step
        // gives false, the loop prepares the connection again and shows the same friends view;
        // only that view's own false leads out to the landing view.
        const bool hasOpponent = co_await TriggerOpponentJoinedView()
            && co_await TriggerSetupBodyAndHandView() && co_await TriggerWaitingForOpponentView();
        if (hasOpponent)
            co_return true;
    }
    co_return false;
}

// ---- The steps ---------------------------------------------------------------------------------------

void VidirIrorSetupManager::Enter(State step, const SceneParts& parts) {
    // The state changes before the step's view opens, so whoever waits for the state goes on
    // without waiting for the view.
    state_.Change(step);
    UpdateScene(parts);
}

Task<std::optional<Self::Mode>> VidirIrorSetupManager::TriggerPlayOnlineLandingView() {
    using Action = VidirIrorPlayOnlineLandingView::Action;
    while (true) {
        PrepareOnline(Mode::PlayWithFriendsInvite); // whatever is chosen, the connection then stands
        Enter(State::PlayOnlineLandingView, {.arGameCoreSetupView = true});
        switch (co_await PresentView(playOnlineLandingView, Animated::Yes)) {
        case Action::PlayWithFriendsInvite:
            co_return Mode::PlayWithFriendsInvite;
        case Action::PlayWithFriendsJoin:
            co_return Mode::PlayWithFriendsJoin;
        case Action::OnlineQuickMatch:
            co_return Mode::OnlineQuickMatch;
        case Action::SetupScreenNameScreen:
            // The answer is dropped on purpose: saved or not, the break leaves only the switch,
            // and the loop shows the landing view again.
            co_await TriggerSetupScreenNameView();
            break;
        case Action::Back:
            co_return std::nullopt;
        }
    }
}

Task<bool> VidirIrorSetupManager::TriggerSetupScreenNameViewIfNeeded() {
    const Ref<VidirIrorPlayersConfigManager> players = bridge->playersConfigManager;
    // The text appears only if the reading is still under way; a task that is already finished is
    // passed over without a flicker.
    if (const Task<void> reading = players->CopyLocalPlayerConfigFromCurrentUser(); reading.IsRunning()) {
        overlayTextManager->SetText({PongText("vidir_iror_connecting").Text()});
        co_await reading;
        overlayTextManager->ClearText();
    }
    // A function rather than a value, because it is asked again after the guest's name has been
    // written. A guest name that isn't valid fails the second time too, and the view is shown
    // after all.
    const auto hasName = [&] { return players->IsScreenNameValid(players->localPlayerConfig().screenName); };
    if (!hasName() && !guestName.empty())
        players->UpdateLocalPlayerConfig(
            [this](VidirIrorPlayerConfig& player) { player.screenName = guestName; });
    co_return hasName() || co_await TriggerSetupScreenNameView();
}

Task<bool> VidirIrorSetupManager::TriggerSetupScreenNameView() {
    Enter(State::SetupScreenNameView, {.arGameCoreSetupView = true});
    const auto action = co_await PresentView(setupScreenNameView, Animated::Yes);
    co_return action == VidirIrorSetupScreenNameView::Action::Next;
}

Task<bool> VidirIrorSetupManager::TriggerPlayWithFriendsView(Mode mode) {
    PrepareOnline(mode);
    // Done on each attempt, also when the player has come back from a later step. It isn't
    // awaited, so the view opens meanwhile.
    Forget(bridge->agoraManager->Shutdown());
    if (mode == Mode::PlayWithFriendsInvite) {
        Enter(State::PlayWithFriendsInviteView, {.arGameCoreSetupView = true});
        const auto action = co_await PresentView(playWithFriendsInviteView, Animated::Yes);
        co_return action == VidirIrorPlayWithFriendsInviteView::Action::Next;
    }
    Enter(State::PlayWithFriendsJoinView, {.arGameCoreSetupView = true});
    const auto action = co_await PresentView(playWithFriendsJoinView, Animated::Yes);
    co_return action == VidirIrorPlayWithFriendsJoinView::Action::Next;
}

Task<bool> VidirIrorSetupManager::TriggerSetupBodyAndHandView() {
    // The view counts poses, so this step needs the detection as well as the picture. Entering
    // this state is also what ends ARGameCoreSetupPart1Async.
    Enter(State::SetupBodyAndHandView,
        {.arGameCoreSetupView = true, .arGameCoreInput = true, .cameraPicture = true});
    const bool isDone = co_await PresentStep(setupBodyAndHandView, Animated::Yes);
    // Once true it stays true: done on a first visit and closed on a second gives true | false,
    // which is true. It must be set before the caller enters another step, since
    // ARGameCoreSetupPart2Async looks at it when the state changes.
    isSetupBodyAndHandDone_ |= isDone;
    co_return isDone;
}

Task<bool> VidirIrorSetupManager::TriggerWaitingForOpponentView() {
    Enter(State::WaitingForOpponentView, {.gameView = true, .resetsGameView = true});
    Analytics::TrackVidirIrorEnterWaitingForOpponentView();
    return PresentStep(waitingForOpponentView, Animated::No);
}

Task<bool> VidirIrorSetupManager::TriggerOpponentJoinedView() {
    // In a quick match the waiting has already put up the game view, which stays without a reset.
    // With friends this step comes before the body and hand view, so the backdrop is shown
    // instead.
    Enter(State::OpponentJoinedView, {.gameView = setupConfig().mode == Mode::OnlineQuickMatch});
    Analytics::TrackVidirIrorEnterOpponentJoinedView();
    return PresentStep(opponentJoinedView, Animated::No);
}

// The state stays that of the last step until the match has started.
Task<void> VidirIrorSetupManager::TriggerStartGame() {
    Analytics::TrackVidirIrorStartGame(setupConfig().mode);
    // Detection is switched on again, because the steps since the body and hand view may have
    // turned it off and the match is played with it.
    UpdateScene({.arGameCoreInput = true, .gameView = true});
    co_await wallAnimation->WaitForAnimation();
    if (quantumRunnerManager->StartGame(connectionManager->connectionConfig.value(), quantumRuntimeConfig)) {
        state_.Change(State::Completed);
        // Stored only after a successful start, so a replay refers to a match that was really
        // arranged.
        EncodeRestartData();
    } else {
        co_await TriggerError(ErrorType::ConnectionError);
        TriggerExit();
    }
}

Task<void> VidirIrorSetupManager::TriggerError(ErrorType errorType) {
    // With no parts named, the game, the camera's picture, the detection and the music all stop,
    // and the alert stands before the backdrop.
    Enter(State::Error, {});
    return ShowErrorAlert(errorType);
}

void VidirIrorSetupManager::TriggerExit() {
    // Set before the connection goes down, so that anything reacting to the shutdown finds the
    // final state and not a running step.
    state_.Change(State::Exit);
    connectionManager->Shutdown(PhotonShutdownReason::Exit);
    arGameCoreGameUIManager->NavigateBackToHomeUIScene();
}

static AlertDialogViewModel::Options AlertFor(Self::ErrorType errorType) {
    if (errorType == Self::ErrorType::ConnectionError)
        return NoticeAlert("vidir_iror_connection_error_title", "vidir_iror_connection_error_message");
    if (errorType == Self::ErrorType::OpponentLeft)
        return NoticeAlert("vidir_iror_online_mode_alert_opponent_disconnect_title",
            "vidir_iror_online_mode_alert_opponent_disconnect_subtitle");
    // What remains is UpdateRequired, the one alert here that is given a left and a right button;
    // the right one opens the store.
    AlertDialogViewModel::Options alert = NoticeAlert(
        "vidir_iror_online_mode_alert_update_title", "vidir_iror_online_mode_alert_update_subtitle");
    alert.leftButtonText = PongText("vidir_iror_online_mode_alert_update_cancel").Text();
    alert.rightButtonText = PongText("vidir_iror_online_mode_alert_update_ok").Text();
    alert.onTapRightButton = Utils::OpenAppStoreURL;
    return alert;
}

Task<void> VidirIrorSetupManager::ShowErrorAlert(ErrorType errorType) {
    // Callers report only a lost connection. If the shutdown's reason says that the opponent left
    // the room, the alert is changed to say so.
    if (errorType == ErrorType::ConnectionError
        && connectionManager->shutdownReason() == PhotonShutdownReason::OpponentLeftRoom)
        errorType = ErrorType::OpponentLeft;
    return ShowAlert(*this, AlertFor(errorType));
}

// ---- The core's set-up -------------------------------------------------------------------------------

Task<void> VidirIrorSetupManager::ARGameCoreSetupPart1Async() {
    TriggerSetup();
    // In a local game this is the first step; online, the landing view and perhaps a name or an
    // invitation come before it.
    co_await First(Values(state_).Where([](State state) { return state == State::SetupBodyAndHandView; }));
}

Task<void> VidirIrorSetupManager::ARGameCoreSetupPart2Async() {
    // Leaving the state is not enough, because closing the view leaves it too. Closed in a quick
    // match, the state becomes PlayOnlineLandingView with the flag still false, and the wait goes
    // on.
    co_await First(Values(state_).Where(
        [this](State state) { return state != State::SetupBodyAndHandView && isSetupBodyAndHandDone_; }));
}

Task<void> VidirIrorSetupManager::ARGameCoreSetupPart3Async() {
    co_await First(Values(state_).Where([](State state) { return state == State::Completed; }));
}

// ---- Leaving, and playing again ----------------------------------------------------------------------

static constexpr const char* isRestartKey = "isGameRestart";
static constexpr const char* modeKey = "vidirIrorMode";

// Used for writing and for reading, so both find the same entry. Any mode but the invitation gives
// the key for joining.
static const char* CodeKey(Self::Mode mode) {
    return mode == Self::Mode::PlayWithFriendsInvite ? "photonInvitationCodeForInvite"
                                                     : "photonInvitationCodeForJoin";
}

static Task<void> ExitScene(std::optional<std::string> downloadedScene) {
    return LeaveSceneFor(welcomeSceneName, std::move(downloadedScene));
}

// Takes the scene's name by value and uses nothing of the manager, which may be gone before the
// loading ends. The flag is set first, so that the new scene's OnStart finds it.
static Task<void> RestartGame(std::optional<std::string> downloadedScene) {
    GameDataStore::instance().gameRestartData[isRestartKey] = true;
    if (!downloadedScene) {
        co_await World::Current().scenes.Load(ActiveScene().name, LoadMode::Single);
        co_return;
    }
    AddressableSceneLoader& loader = AddressableSceneLoader::shared();
    co_await loader.UnloadSceneAsync(*downloadedScene);
    co_await loader.LoadSceneAsync(*downloadedScene, LoadMode::Single);
}

void VidirIrorSetupManager::Leave(Task<void> (*load)(std::optional<std::string> downloadedScene)) {
    // The first request wins: exchange gives false once and true from then on, so a second tap, or
    // an exit during a restart, does nothing.
    if (std::exchange(isLeaving_, true))
        return;
    // No name means that the scene is not a downloaded one, which is also assumed when no tile is
    // set.
    const bool isDownloaded = gameTile && gameTile.prototype().isAddressable();
    Forget(load(isDownloaded ? std::optional(ActiveScene().name) : std::nullopt));
}

void VidirIrorSetupManager::SetupARGameCoreUIManagerBindings() {
    GameUIManager& screens = *arGameCoreGameUIManager;
    screens.onExitGame.Subscribe(*this, [this] { Leave(ExitScene); });
    // Relaunching leaves for the welcome scene just as exiting does; only a restart loads this
    // scene again.
    screens.onRelaunchGame.Subscribe(*this, [this](const auto&) { Leave(ExitScene); });
    screens.onRestartGame.Subscribe(*this, [this](const auto&) { Leave(RestartGame); });
}

void VidirIrorSetupManager::EncodeRestartData() const {
    std::map<std::string, std::any>& data = GameDataStore::instance().gameRestartData;
    // Without the flag that RestartGame adds, this entry is ignored. Whether the computer had
    // replaced the opponent is not kept.
    data[modeKey] = setupConfig().mode;
    if (setupConfig().isPlayWithFriends()) {
        const PhotonConnectionInvitationCode* code =
            connectionManager->connectionConfig.value().invitationCode();
        // A missing code is stored as an empty value, which also overwrites an older code under
        // the same key.
        data[CodeKey(setupConfig().mode)] = code ? std::any(code->invitationCode) : std::any();
    }
}

void VidirIrorSetupManager::DecodeRestartData() {
    if (!GameDataStore::instance().gameRestartData.contains(isRestartKey))
        return;
    // The whole map is taken out and left empty, so a replay is used only once and the next
    // ordinary start finds no flag.
    std::map<std::string, std::any> data = std::exchange(GameDataStore::instance().gameRestartData, {});
    // A missing key yields an empty value here, and the cast then gives null instead of throwing.
    const Mode* mode = std::any_cast<Mode>(&data[modeKey]);
    if (!mode)
        return;
    arGameCore->isRestart = true;
    // Comes before the connection config is read, because isPlayWithFriends below has to judge the
    // restored mode.
    UpdateMode(*mode);

    PhotonConnectionConfig connection = connectionManager->connectionConfig.value();
    if (const auto* text = std::any_cast<std::string>(&data[CodeKey(*mode)]);
        text && connection.isPlayWithFriends()) {
        // Chosen by the same mode as the key, so a code from an invitation never lands in the
        // field for joining.
        auto& code = *mode == Mode::PlayWithFriendsInvite ? connection.invitationCodeForInvite
                                                          : connection.invitationCodeForJoin;
        code = PhotonConnectionInvitationCode::Decode(*text);
    }
    connectionManager->connectionConfig.Set(connection);
}

} // namespace VidirIror
