#pragma once

#include "foundation/ui/ViewManager.h"
#include "games/pong/GuardedState.h"
#include "games/pong/VidirIrorGameStateBridge.h"
#include "games/pong/network/PhotonConnectionManager.h"
#include "games/pong/run/QuantumRunnerManager.h"

class ARGameCore;
class AudioClip;
class GameTile;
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
    Template<GameTile> gameTile;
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
    // What is seen during a step.
    struct SceneParts {
        bool arGameCoreSetupView = false;
        bool arGameCoreInput = false;
        bool cameraPicture = false;
        bool gameView = false;
        bool resetsGameView = false;
    };

    // The flows, from the first step to the last.
    void TriggerSetup();
    Task<void> TriggerPlayLocal();
    Task<void> TriggerPlayOnline();

    // These, and each step, give whether the player goes on.
    Task<bool> TriggerPlayOnlineQuickMatch();
    Task<bool> TriggerPlayWithFriends(Mode mode);

    Task<std::optional<Mode>> TriggerPlayOnlineLandingView(); // none to leave
    Task<bool> TriggerSetupScreenNameViewIfNeeded();
    Task<bool> TriggerSetupScreenNameView();
    Task<bool> TriggerPlayWithFriendsView(Mode mode); // to invite, or to join
    Task<bool> TriggerSetupBodyAndHandView();
    Task<bool> TriggerWaitingForOpponentView();
    Task<bool> TriggerOpponentJoinedView();
    Task<void> TriggerStartGame();
    Task<void> TriggerError(ErrorType errorType);
    void TriggerExit();

    void Enter(State step, const SceneParts& parts);
    template <class Shown> Task<typename Shown::Action> PresentView(Ref<Shown> view, Animated animated);
    template <class Shown> Task<bool> PresentStep(Ref<Shown> view, Animated animated);
    void PrepareOnline(Mode mode);
    void UpdateScene(const SceneParts& parts);
    void UpdateMusic(bool isWanted);

    void SetupARGameCoreUIManagerBindings();
    void Leave(Task<void> (*load)(std::optional<std::string> downloadedScene));
    void EncodeRestartData() const;
    void DecodeRestartData();

    GuardedState<State> state_ {"VidirIrorSetupManager"};
    bool isSetupBodyAndHandDone_ = false;
    bool isLeaving_ = false;
};

} // namespace VidirIror
