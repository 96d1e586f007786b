#pragma once

#include "engine/async/ReactiveProperty.h"
#include "foundation/startup/DeepLinkManager.h"
#include "foundation/ui/ViewManager.h"
#include "home/HomeScenes.h"
#include "home/flows/DeveloperFlow.h"
#include "home/flows/FirstStartFlow.h"
#include "home/flows/GameLaunchFlow.h"
#include "home/flows/OnboardingFlow.h"
#include "home/flows/SatisfactionSurveyFlow.h"
#include "home/flows/SettingsFlow.h"
#include "home/flows/TileFlow.h"

class HomeView;

// Manages the scene "HomeUIScene", to which players return from every game. It leads new ones through an
// introduction and all others to the home screen, and follows links. All else it hands over to the flows in
// `flows/`, which reach one another through it.
class HomeUISceneManager : public ViewManager {
public:
    // Set by the scene
    std::vector<Template<GameTile>> gameTiles;
    GameList gamesWithoutTile; // may be missing

    Ref<HomeView> homeView; // none before it was opened
    ReactiveProperty<Ref<GameTile>> lastTapGameTile;
    bool openedDevScene = false; // what was asked for last, although it may still be loading

    Task<void> RedirectToHomeOrOnboarding(Animated animated);

    // Of a link: {"zu_game_scene", "ReactionDrill"} presses the tile with that scene. False if it can't be
    // followed now.
    bool HandleDeepLinkNavigation(const DeepLinkManager::Metadata& metadata);
    void HandleDeepLinkNavigationAndUpdateDeepLinkManagerIfNeeded(const DeepLinkManager::Metadata& metadata);

    // From the HomeUISceneLoadingHelper. There is nothing to do then.
    void OnSceneLoaded() {}
    void OnSceneWillUnload() {}

    // --- Where the flows begin

    Task<void> OpenOnboardingView() { return onboarding_.OpenOnboardingView(); }
    Task<void> OpenSetupVideoView(bool isOnboarding, Animated animated) {
        return onboarding_.OpenSetupVideoView(isOnboarding, animated);
    }
    Task<void> ShowChinaPrivacyPolicyDialogIfNeeded() {
        return onboarding_.ShowChinaPrivacyPolicyDialogIfNeeded();
    }
    Task<void> OpenNotificationSettingsDialog() { return onboarding_.OpenNotificationSettingsDialog(); }

    Task<void> OpenActivityHomeView(Animated animated) { return tiles_.OpenActivityHomeView(animated); }

    Task<void> OpenGameTileDetailsView(Ref<GameTile> tile) {
        return gameLaunch_.OpenGameTileDetailsView(tile);
    }
    Task<void> OpenStandaloneGamePlayScene(Ref<GameTile> gameTile, std::shared_ptr<ActivityBase> game) {
        return gameLaunch_.OpenStandaloneGamePlayScene(gameTile, std::move(game));
    }

    Task<void> OpenSettingsView() { return settings_.OpenSettingsView(); }

    void OpenVqmSurveyIfNeeded() { Forget(survey_.OpenVqmSurveyIfNeeded()); }
    void PresentVqmSurvey() { survey_.PresentVqmSurvey(); }

    Task<void> OpenDevScene() { return developer_.OpenDevScene(); }
    Task<void> CloseDevScene() { return developer_.CloseDevScene(); }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Task<void> Start();
    void FollowDeepLinks();

    FirstStartFlow firstStart_ {*this};
    OnboardingFlow onboarding_ {*this};
    TileFlow tiles_ {*this};
    GameLaunchFlow gameLaunch_ {*this};
    SettingsFlow settings_ {*this};
    SatisfactionSurveyFlow survey_ {*this};
    DeveloperFlow developer_ {*this};
};
