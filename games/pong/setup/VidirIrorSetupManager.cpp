#include "games/pong/setup/VidirIrorSetupManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "foundation/analytics/PongEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/GameDataStore.h"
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
    DecodeRestartData();
    connectionManager->expectedPlayerCustomPropertyKeys =
        VidirIrorPlayerConfig::PhotonCustomPropertyKey::expectedPropertyKeys;
}

bool VidirIrorSetupManager::TransitState(State from, State to) {
    return state_.ExpectToTransit(from, to) && from != State::Completed && from != State::Exit
        && state_.Change(to);
}

// ---- The mode ----------------------------------------------------------------------------------------

static ConnectionMode ConnectionModeFor(const VidirIrorSetupConfig& config) {
    using Mode = VidirIrorSetupConfig::Mode;
    if (config.isPlayLocally() || config.isOpponentReplacedByComputer)
        return ConnectionMode::Local;
    if (config.mode == Mode::OnlineQuickMatch)
        return ConnectionMode::EloRatingBasedQuickMatch;
    return config.mode == Mode::PlayWithFriendsInvite ? ConnectionMode::PlayWithFriendsInvite
                                                      : ConnectionMode::PlayWithFriendsJoin;
}

static VidirIrorGameMode GameModeFor(const VidirIrorSetupConfig& config) {
    if (config.mode == VidirIrorSetupConfig::Mode::Practice)
        return VidirIrorGameMode::Practice;
    return ConnectionModeFor(config) == ConnectionMode::Local ? VidirIrorGameMode::PlayerVsComputer
                                                              : VidirIrorGameMode::PlayerVsPlayer;
}

void VidirIrorSetupManager::UpdateMode(
    std::optional<Mode> mode, std::optional<bool> isOpponentReplacedByComputer) {
    const bool wasReplaced = setupConfig().isOpponentReplacedByComputer;
    VidirIrorSetupConfig config {mode.value_or(setupConfig().mode)};
    if (!config.isPlayLocally() && !config.isPlayOnline())
        throw std::logic_error("There is no way to play the mode " + std::string(NameOf(config.mode)));
    config.isOpponentReplacedByComputer =
        config.isPlayOnline() && isOpponentReplacedByComputer.value_or(wasReplaced);

    quantumRuntimeConfig.gameMode = GameModeFor(config);
    if (config.isOpponentReplacedByComputer && !wasReplaced) {
        bridge->playersConfigManager->GenerateRandomRemotePlayerConfig();
        Logger::Log("VidirIrorSetupManager: Opponent replaced by computer");
    }
    bridge->setupConfig.Set(config);
    if (config.isOpponentReplacedByComputer)
        connectionManager->ShutdownAndReset();

    PhotonConnectionConfig connection = connectionManager->connectionConfig.value();
    connection.mode = ConnectionModeFor(config);
    connection.expectedNumberOfPlayers = config.mode == Mode::Practice ? 1 : 2;
    connectionManager->connectionConfig.Set(connection);

    if (wasReplaced && !config.isOpponentReplacedByComputer) {
        connectionManager->EnsureConnect();
        Logger::Log("VidirIrorSetupManager: Undo opponent replaced by computer");
    }
}

void VidirIrorSetupManager::SetIsOpponentReplacedByComputer(bool isReplaced) {
    if (isReplaced)
        Analytics::TrackVidirIrorOpponentReplaced();
    UpdateMode(std::nullopt, isReplaced);
}

void VidirIrorSetupManager::PrepareOnline(Mode mode) {
    UpdateMode(mode, false);
    connectionManager->EnsureConnect();
}

// ---- What is seen ------------------------------------------------------------------------------------

void VidirIrorSetupManager::UpdateScene(const SceneParts& parts) {
    arGameCoreGameUIManager->gameSetupView->object().SetActive(parts.arGameCoreSetupView);
    arGameCoreGameUIManager->gameSetupView->UpdateCloseButtonVisibility(false); // the views have their own
    arGameCore->videoInputCanvas->object().SetActive(parts.cameraPicture);
    arGameCore->camera->object().SetActive(parts.cameraPicture);
    gameRoot->SetActive(parts.gameView);
    backdrop->SetActive(!parts.cameraPicture && !parts.gameView);

    // This may be called from within the camera's own event.
    CallAfter(0, [this, parts] { arGameCore->detectionManager->object().SetActive(parts.arGameCoreInput); });

    if (parts.gameView)
        Forget(wallAnimation->AnimateWalls(setupConfig().mode == Mode::Practice, parts.resetsGameView));
    UpdateMusic(parts.gameView);
}

void VidirIrorSetupManager::UpdateMusic(bool isWanted) {
    AudioSource& music = *arGameCore->audioSourceManager->backgroundAudio;
    if (!isWanted) {
        music.Stop();
    } else if (!music.IsPlaying()) {
        music.SetClip(backgroundMusicClips.at(Rng().Below(backgroundMusicClips.size())));
        music.SetLooping(true);
        music.SetVolume(musicVolume);
        music.Play();
    }
}

template <class Shown>
Task<typename Shown::Action> VidirIrorSetupManager::PresentView(Ref<Shown> view, Animated animated) {
    const auto answer = view->actions.Next(); // first: it may come while the view opens
    const Task<void> opening = OpenView(view, animated);
    view->Present();
    co_await opening;
    const auto [action] = co_await answer;
    view->Dismiss();
    co_await CloseViewsAbove(view, Animated::No);
    Forget(CloseView(view, animated));
    co_return action;
}

// ---- The flows ---------------------------------------------------------------------------------------

void VidirIrorSetupManager::TriggerSetup() {
    if (!state_.Expect(State::Pending))
        return;
    const GameId gameId = arGameCore->activity->id;
    if (gameId == GameId::VidirIrorPlayerVsPlayer) {
        Forget(TriggerSetupScreenNameViewIfNeeded(
            State::Pending, Then(&Self::TriggerPlayOnline), Then(&Self::TriggerExit)));
    } else if (gameId == GameId::VidirIrorPlayerVsComputer || gameId == GameId::VidirIrorPractice) {
        UpdateMode(gameId == GameId::VidirIrorPractice ? Mode::Practice : Mode::PlayerVsComputer);
        TriggerPlayLocal(State::Pending);
    } else {
        Logger::LogError(
            fmt::format("VidirIrorSetupManager: Unexpected gameId {}", GameIdMethods::Name(gameId)));
    }
}

void VidirIrorSetupManager::TriggerPlayLocal(State from) {
    Forget(TriggerSetupBodyAndHandView(from, Then(&Self::TriggerStartGame), Then(&Self::TriggerExit)));
}

// After a replay the mode is known, and leads straight back to where the last match was arranged.
void VidirIrorSetupManager::TriggerPlayOnline(State from) {
    switch (setupConfig().mode) {
    case Mode::OnlineQuickMatch:
        TriggerPlayOnlineQuickMatch(from);
        break;
    case Mode::PlayWithFriendsJoin:
        Forget(TriggerPlayWithFriendsJoinView(from));
        break;
    case Mode::PlayWithFriendsInvite:
        Forget(TriggerPlayWithFriendsInviteView(from));
        break;
    default:
        Forget(TriggerPlayOnlineLandingView(from));
    }
}

void VidirIrorSetupManager::TriggerPlayOnlineQuickMatch(State from) {
    if (!state_.Expect(from))
        return;
    PrepareOnline(Mode::OnlineQuickMatch);
    const Continuation onClose = Then(&Self::TriggerPlayOnlineLandingView);
    const Continuation meet = [=, this](State last) {
        Forget(TriggerOpponentJoinedView(last, Then(&Self::TriggerStartGame), onClose));
    };
    const Continuation wait = [=, this](
                                  State last) { Forget(TriggerWaitingForOpponentView(last, meet, onClose)); };
    Forget(TriggerSetupBodyAndHandView(from, wait, onClose));
}

void VidirIrorSetupManager::TriggerPlayWithFriendsCommonFlow(State from, Continuation onClose) {
    const Continuation wait = [=, this](State last) {
        Forget(TriggerWaitingForOpponentView(last, Then(&Self::TriggerStartGame), onClose));
    };
    const Continuation standUp = [=, this](State last) {
        Forget(TriggerSetupBodyAndHandView(last, wait, onClose));
    };
    Forget(TriggerOpponentJoinedView(from, standUp, onClose));
}

// ---- The steps ---------------------------------------------------------------------------------------

Task<void> VidirIrorSetupManager::TriggerPlayOnlineLandingView(State from) {
    using Action = VidirIrorPlayOnlineLandingView::Action;
    constexpr State step = State::PlayOnlineLandingView;
    if (!TransitState(from, step))
        co_return;
    PrepareOnline(Mode::PlayWithFriendsInvite); // whatever is chosen, the connection then stands
    UpdateScene({.arGameCoreSetupView = true});

    const Continuation back = Then(&Self::TriggerPlayOnlineLandingView);
    switch (co_await PresentView(playOnlineLandingView, Animated::Yes)) {
    case Action::PlayWithFriendsInvite:
        Forget(TriggerPlayWithFriendsInviteView(step));
        break;
    case Action::PlayWithFriendsJoin:
        Forget(TriggerPlayWithFriendsJoinView(step));
        break;
    case Action::OnlineQuickMatch:
        TriggerPlayOnlineQuickMatch(step);
        break;
    case Action::SetupScreenNameScreen:
        Forget(TriggerSetupScreenNameView(step, back, back));
        break;
    case Action::Back:
        TriggerExit(step);
    }
}

Task<void> VidirIrorSetupManager::TriggerSetupScreenNameViewIfNeeded(
    State from, Continuation onNext, Continuation onBack) {
    const Ref<VidirIrorPlayersConfigManager> players = bridge->playersConfigManager;
    if (const Task<void> reading = players->CopyLocalPlayerConfigFromCurrentUser(); reading.IsRunning()) {
        overlayTextManager->SetText({PongText("vidir_iror_connecting").Text()});
        co_await reading;
        overlayTextManager->ClearText();
    }
    const auto hasName = [&] { return players->IsScreenNameValid(players->localPlayerConfig().screenName); };
    if (!hasName() && !guestName.empty())
        players->UpdateLocalPlayerConfig(
            [this](VidirIrorPlayerConfig& player) { player.screenName = guestName; });
    if (hasName())
        onNext(from);
    else
        co_await TriggerSetupScreenNameView(from, onNext, onBack);
}

Task<void> VidirIrorSetupManager::TriggerSetupScreenNameView(
    State from, Continuation onNext, Continuation onBack) {
    if (!TransitState(from, State::SetupScreenNameView))
        co_return;
    UpdateScene({.arGameCoreSetupView = true});
    const auto action = co_await PresentView(setupScreenNameView, Animated::Yes);
    (action == VidirIrorSetupScreenNameView::Action::Next ? onNext : onBack)(State::SetupScreenNameView);
}

Task<void> VidirIrorSetupManager::TriggerPlayWithFriendsInviteView(State from) {
    return MeetFriend(from, State::PlayWithFriendsInviteView, Mode::PlayWithFriendsInvite,
        playWithFriendsInviteView, Then(&Self::TriggerPlayWithFriendsInviteView));
}

Task<void> VidirIrorSetupManager::TriggerPlayWithFriendsJoinView(State from) {
    return MeetFriend(from, State::PlayWithFriendsJoinView, Mode::PlayWithFriendsJoin,
        playWithFriendsJoinView, Then(&Self::TriggerPlayWithFriendsJoinView));
}

template <class Shown>
Task<void> VidirIrorSetupManager::MeetFriend(
    State from, State step, Mode mode, Ref<Shown> view, Continuation again) {
    if (!TransitState(from, step))
        co_return;
    PrepareOnline(mode);
    Forget(bridge->agoraManager->Shutdown());
    UpdateScene({.arGameCoreSetupView = true});
    if (co_await PresentView(view, Animated::Yes) == Shown::Action::Next)
        TriggerPlayWithFriendsCommonFlow(step, again);
    else
        Forget(TriggerPlayOnlineLandingView(step));
}

Task<void> VidirIrorSetupManager::TriggerSetupBodyAndHandView(
    State from, Continuation onNext, Continuation onClose) {
    if (!TransitState(from, State::SetupBodyAndHandView))
        co_return;
    UpdateScene({.arGameCoreSetupView = true, .arGameCoreInput = true, .cameraPicture = true});
    const auto action = co_await PresentView(setupBodyAndHandView, Animated::Yes);
    isSetupBodyAndHandDone_ |= action == VidirIrorSetupBodyAndHandView::Action::Next;
    Continue(action, onNext, onClose);
}

Task<void> VidirIrorSetupManager::TriggerWaitingForOpponentView(
    State from, Continuation onNext, Continuation onClose) {
    if (!TransitState(from, State::WaitingForOpponentView))
        co_return;
    UpdateScene({.gameView = true, .resetsGameView = true});
    Analytics::TrackVidirIrorEnterWaitingForOpponentView();
    Continue(co_await PresentView(waitingForOpponentView, Animated::No), onNext, onClose);
}

Task<void> VidirIrorSetupManager::TriggerOpponentJoinedView(
    State from, Continuation onNext, Continuation onClose) {
    if (!TransitState(from, State::OpponentJoinedView))
        co_return;
    UpdateScene({.gameView = setupConfig().mode == Mode::OnlineQuickMatch});
    Analytics::TrackVidirIrorEnterOpponentJoinedView();
    Continue(co_await PresentView(opponentJoinedView, Animated::No), onNext, onClose);
}

template <class Action>
void VidirIrorSetupManager::Continue(Action action, const Continuation& onNext, const Continuation& onClose) {
    const State step = state_.value();
    if (action == Action::Next)
        onNext(step);
    else if (action == Action::ConnectionError)
        Forget(TriggerError(step, ErrorType::ConnectionError, onClose));
    else
        onClose(step);
}

Task<void> VidirIrorSetupManager::TriggerStartGame(State from) {
    if (!state_.Expect(from))
        co_return;
    Analytics::TrackVidirIrorStartGame(setupConfig().mode);
    UpdateScene({.arGameCoreInput = true, .gameView = true});
    co_await wallAnimation->WaitForAnimation();
    if (!quantumRunnerManager->StartGame(connectionManager->connectionConfig.value(), quantumRuntimeConfig))
        Forget(TriggerError(from, ErrorType::ConnectionError, Then(&Self::TriggerExit)));
    else if (TransitState(from, State::Completed))
        EncodeRestartData();
}

Task<void> VidirIrorSetupManager::TriggerError(State from, ErrorType errorType, Continuation onNext) {
    if (!TransitState(from, State::Error))
        co_return;
    UpdateScene({});
    co_await ShowErrorAlert(errorType);
    onNext(State::Error);
}

static AlertDialogViewModel::Options AlertFor(Self::ErrorType errorType) {
    if (errorType == Self::ErrorType::ConnectionError)
        return NoticeAlert("vidir_iror_connection_error_title", "vidir_iror_connection_error_message");
    if (errorType == Self::ErrorType::OpponentLeft)
        return NoticeAlert("vidir_iror_online_mode_alert_opponent_disconnect_title",
            "vidir_iror_online_mode_alert_opponent_disconnect_subtitle");
    AlertDialogViewModel::Options alert = NoticeAlert(
        "vidir_iror_online_mode_alert_update_title", "vidir_iror_online_mode_alert_update_subtitle");
    alert.leftButtonText = PongText("vidir_iror_online_mode_alert_update_cancel").Text();
    alert.rightButtonText = PongText("vidir_iror_online_mode_alert_update_ok").Text();
    alert.onTapRightButton = Utils::OpenAppStoreURL;
    return alert;
}

Task<void> VidirIrorSetupManager::ShowErrorAlert(ErrorType errorType) {
    if (errorType == ErrorType::ConnectionError
        && connectionManager->shutdownReason() == PhotonShutdownReason::OpponentLeftRoom)
        errorType = ErrorType::OpponentLeft;
    return ShowAlert(*this, AlertFor(errorType));
}

void VidirIrorSetupManager::TriggerExit(State from) {
    if (!TransitState(from, State::Exit))
        return;
    connectionManager->Shutdown(PhotonShutdownReason::Exit);
    arGameCoreGameUIManager->NavigateBackToHomeUIScene();
}

// ---- The core's set-up -------------------------------------------------------------------------------

Task<void> VidirIrorSetupManager::ARGameCoreSetupPart1Async() {
    TriggerSetup();
    co_await First(Values(state_).Where([](State state) { return state == State::SetupBodyAndHandView; }));
}

Task<void> VidirIrorSetupManager::ARGameCoreSetupPart2Async() {
    co_await First(Values(state_).Where(
        [this](State state) { return state != State::SetupBodyAndHandView && isSetupBodyAndHandDone_; }));
}

Task<void> VidirIrorSetupManager::ARGameCoreSetupPart3Async() {
    co_await First(Values(state_).Where([](State state) { return state == State::Completed; }));
}

// ---- Leaving, and playing again ----------------------------------------------------------------------

static constexpr const char* isRestartKey = "isGameRestart";
static constexpr const char* modeKey = "vidirIrorMode";

static const char* CodeKey(Self::Mode mode) {
    return mode == Self::Mode::PlayWithFriendsInvite ? "photonInvitationCodeForInvite"
                                                     : "photonInvitationCodeForJoin";
}

void VidirIrorSetupManager::SetupARGameCoreUIManagerBindings() {
    const auto leaveFor = [this](const std::string& scene) {
        if (!isLeaving_)
            Forget(World::Current().scenes.Load(scene, LoadMode::Single));
        isLeaving_ = true;
    };
    GameUIManager& screens = *arGameCoreGameUIManager;
    screens.onExitGame.Subscribe(*this, [leaveFor] { leaveFor(welcomeSceneName); });
    screens.onRelaunchGame.Subscribe(*this, [leaveFor](const auto&) { leaveFor(welcomeSceneName); });
    screens.onRestartGame.Subscribe(*this, [this, leaveFor](const auto&) {
        if (!isLeaving_)
            GameDataStore::instance().gameRestartData[isRestartKey] = true;
        leaveFor(ActiveScene().name);
    });
}

void VidirIrorSetupManager::EncodeRestartData() const {
    std::map<std::string, std::any>& data = GameDataStore::instance().gameRestartData;
    data[modeKey] = setupConfig().mode;
    if (setupConfig().isPlayWithFriends()) {
        const PhotonConnectionInvitationCode* code =
            connectionManager->connectionConfig.value().invitationCode();
        data[CodeKey(setupConfig().mode)] = code ? std::any(code->invitationCode) : std::any();
    }
}

void VidirIrorSetupManager::DecodeRestartData() {
    if (!GameDataStore::instance().gameRestartData.contains(isRestartKey))
        return;
    std::map<std::string, std::any> data = std::exchange(GameDataStore::instance().gameRestartData, {});
    const Mode* mode = std::any_cast<Mode>(&data[modeKey]);
    if (!mode)
        return;
    arGameCore->isRestart = true;
    UpdateMode(*mode);

    PhotonConnectionConfig connection = connectionManager->connectionConfig.value();
    if (const auto* text = std::any_cast<std::string>(&data[CodeKey(*mode)]);
        text && connection.isPlayWithFriends()) {
        auto& code = *mode == Mode::PlayWithFriendsInvite ? connection.invitationCodeForInvite
                                                          : connection.invitationCodeForJoin;
        code = PhotonConnectionInvitationCode::Decode(*text);
    }
    connectionManager->connectionConfig.Set(connection);
}

} // namespace VidirIror
