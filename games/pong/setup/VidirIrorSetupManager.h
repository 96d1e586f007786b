#pragma once

#include "foundation/ui/ViewManager.h"
#include "games/pong/GuardedState.h"
#include "games/pong/VidirIrorGameStateBridge.h"
#include "games/pong/network/PhotonConnectionManager.h"
#include "games/pong/run/QuantumRunnerManager.h"

class ARGameCore;
class AudioClip;
class GameUIManager;

namespace VidirIror {

class VidirIrorOpponentJoinedView;
class VidirIrorOverlayTextManager;
class VidirIrorPlayOnlineLandingView;
class VidirIrorPlayWithFriendsInviteView;
class VidirIrorPlayWithFriendsJoinView;
class VidirIrorSetupBodyAndHandView;
class VidirIrorSetupScreenNameView;
class VidirIrorWaitingForOpponentView;
class VidirIrorWallAnimation;

// Leads the player from the camera's first picture to the start of the simulation. Each view gives one
// answer, and this decides what follows:
//
//     alone:       body and hand
//     quick match: landing, body and hand, waiting, opponent joined
//     friends:     landing, inviting or joining, opponent joined, body and hand, waiting
class VidirIrorSetupManager : public ViewManager {
public:
    using Mode = VidirIrorSetupConfig::Mode;

    enum class State {
        Pending,
        PlayOnlineLandingView,
        SetupScreenNameView,
        PlayWithFriendsInviteView,
        PlayWithFriendsJoinView,
        SetupBodyAndHandView,
        WaitingForOpponentView,
        OpponentJoinedView,
        Error,
        Completed, // this and the next are final
        Exit,
    };

    enum class ErrorType { ConnectionError, OpponentLeft, UpdateRequired };

    // Set by the scene
    Ref<ARGameCore> arGameCore;
    Ref<GameUIManager> arGameCoreGameUIManager;
    Ref<VidirIrorGameStateBridge> bridge;
    Ref<PhotonConnectionManager> connectionManager;
    Ref<QuantumRunnerManager> quantumRunnerManager;
    Ref<VidirIrorOverlayTextManager> overlayTextManager;
    Ref<VidirIrorWallAnimation> wallAnimation;
    Ref<SceneObject> gameRoot;
    Ref<SceneObject> backdrop; // behind the views that show neither the player nor the game
    VidirIrorRuntimeConfig quantumRuntimeConfig;
    std::vector<std::shared_ptr<AudioClip>> backgroundMusicClips;
    std::string guestName; // if there is one, a player without a name is not asked for it

    Ref<VidirIrorPlayOnlineLandingView> playOnlineLandingView;
    Ref<VidirIrorSetupScreenNameView> setupScreenNameView;
    Ref<VidirIrorPlayWithFriendsInviteView> playWithFriendsInviteView;
    Ref<VidirIrorPlayWithFriendsJoinView> playWithFriendsJoinView;
    Ref<VidirIrorSetupBodyAndHandView> setupBodyAndHandView;
    Ref<VidirIrorWaitingForOpponentView> waitingForOpponentView;
    Ref<VidirIrorOpponentJoinedView> opponentJoinedView;

    const ReactiveProperty<State>& state() const { return state_; }
    const VidirIrorSetupConfig& setupConfig() const { return bridge->setupConfig.value(); }

    // The core's set-up waits for these three, in their order.
    Task<void> ARGameCoreSetupPart1Async(); // begins the flow; until the body is looked for
    Task<void> ARGameCoreSetupPart2Async(); // until it was found
    Task<void> ARGameCoreSetupPart3Async(); // until the simulation has been started

    // What is left out stays as it is.
    void UpdateMode(std::optional<Mode> mode, std::optional<bool> isOpponentReplacedByComputer = {});
    void SetIsOpponentReplacedByComputer(bool isReplaced);
    Task<void> ShowErrorAlert(ErrorType errorType); // until it is closed

protected:
    void OnStart() override;

private:
    // Gets the state in which the step before has ended.
    using Continuation = std::function<void(State from)>;

    // What is seen during a step.
    struct SceneParts {
        bool arGameCoreSetupView = false;
        bool arGameCoreInput = false;
        bool cameraPicture = false;
        bool gameView = false;
        bool resetsGameView = false;
    };

    bool TransitState(State from, State to);
    void UpdateScene(const SceneParts& parts);
    void UpdateMusic(bool isWanted);
    template <class Shown> Task<typename Shown::Action> PresentView(Ref<Shown> view, Animated animated);

    // `Then(&VidirIrorSetupManager::TriggerExit)`
    template <class Result> Continuation Then(Result (VidirIrorSetupManager::*step)(State)) {
        return [this, step](State from) { static_cast<void>((this->*step)(from)); };
    }

    void TriggerSetup();
    void TriggerPlayLocal(State from);
    void TriggerPlayOnline(State from);
    void TriggerPlayOnlineQuickMatch(State from);
    void TriggerPlayWithFriendsCommonFlow(State from, Continuation onClose);
    void PrepareOnline(Mode mode);

    Task<void> TriggerPlayOnlineLandingView(State from);
    Task<void> TriggerSetupScreenNameViewIfNeeded(State from, Continuation onNext, Continuation onBack);
    Task<void> TriggerSetupScreenNameView(State from, Continuation onNext, Continuation onBack);
    Task<void> TriggerPlayWithFriendsInviteView(State from);
    Task<void> TriggerPlayWithFriendsJoinView(State from);
    template <class Shown>
    Task<void> MeetFriend(State from, State step, Mode mode, Ref<Shown> view, Continuation again);
    Task<void> TriggerSetupBodyAndHandView(State from, Continuation onNext, Continuation onClose);
    Task<void> TriggerWaitingForOpponentView(State from, Continuation onNext, Continuation onClose);
    Task<void> TriggerOpponentJoinedView(State from, Continuation onNext, Continuation onClose);
    template <class Action>
    void Continue(Action action, const Continuation& onNext, const Continuation& onClose);
    Task<void> TriggerStartGame(State from);
    Task<void> TriggerError(State from, ErrorType errorType, Continuation onNext);
    void TriggerExit(State from);

    void SetupARGameCoreUIManagerBindings();
    void EncodeRestartData() const;
    void DecodeRestartData();

    GuardedState<State> state_ {"VidirIrorSetupManager"};
    bool isSetupBodyAndHandDone_ = false;
    bool isLeaving_ = false;
};

} // namespace VidirIror
