#pragma once

#include "engine/async/ReactiveProperty.h"
#include "foundation/startup/DeepLinkManager.h"
#include "foundation/ui/ViewManager.h"
#include "home/UserReports.h"

class GameTile;
class HomeView;

// Manages the scene "HomeUIScene", to which players return from every game. It leads new ones through an
// introduction, all others to the home screen, and from there to the games. Its first start in a process also
// starts what goes on for the whole run.
class HomeUISceneManager : public ViewManager {
public:
    Ref<HomeView> homeView; // none before it was opened
    ReactiveProperty<Ref<GameTile>> lastTapGameTile;

    Task<void> RedirectToHomeOrOnboarding(Animated animated);

    // --- The home screen

    Task<void> OpenActivityHomeView(Animated animated);
    Task<void> ShowNotEnoughSpacePrompt(Ref<GameTile> tile);
    Task<void> ShowDeleteGameCachePrompt(Ref<GameTile> tile);

    // Of a link: {"zu_game_scene", "ReactionDrill"} presses the tile with that scene. False if it can't be
    // followed now.
    bool HandleDeepLinkNavigation(const DeepLinkManager::Metadata& metadata);
    void HandleDeepLinkNavigationAndUpdateDeepLinkManagerIfNeeded(const DeepLinkManager::Metadata& metadata);

    // --- To a game. If its scene can't be loaded, the home screen can be used as before.

    Task<void> OpenGameTileDetailsView(Ref<GameTile> tile);
    // Of the game, if there is one, else of the tile.
    Task<void> OpenStandaloneGamePlayScene(Ref<GameTile> gameTile, std::shared_ptr<ActivityBase> game);

    // --- The introduction: what this is about, a video, what happens to the player's data.

    Task<void> OpenOnboardingView();
    Task<void> OpenSetupVideoView(bool isOnboarding, Animated animated);
    Task<void> OpenPrivacyView(Animated animated);
    Task<void> LeaveOnboardingAndOpenHomeViewIfNeeded();
    static Task<void> CreateUser(); // never fails

    // --- Stand-ins, until there are a settings screen, surveys and the developers' scene

    Task<void> OpenSettingsView(); // a dialog that leads to the video of the introduction
    void OpenVqmSurveyIfNeeded() {}

    bool openedDevScene = false; // outside production, by D or a tap with two fingers
    void OpenDevScene();
    void CloseDevScene() { openedDevScene = false; }

    // --- Questions for whoever needs to ask them

    Task<void> ShowChinaPrivacyPolicyDialogIfNeeded();
    Task<void> OpenNotificationSettingsDialog();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Task<void> Start();
    void StartServices();
    void StartMeasurements();
    void FollowDeepLinks();

    Task<void> EnterIfWanted(Ref<GameTile> tile);
    Task<void> ContinueAfterSetupVideo();

    UserReports userReports_;
};
