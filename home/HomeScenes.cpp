/*
 * Registers the home scene under its name, with a function that builds it whenever it is loaded.
 * That function lays the court floor, adds the loading helper and the notifications, and hands
 * HomeUISceneManager the tiles, the games without a tile and the templates of the views.
 */
#include "home/HomeScenes.h"

#include "engine/scene/Scenes.h"
#include "foundation/ui/widgets/CourtFloor.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "home/HomeUISceneLoadingHelper.h"
#include "home/HomeUISceneManager.h"
#include "home/HomeView.h"
#include "home/onboarding/Notifications.h"
#include "home/onboarding/OnboardingView.h"
#include "home/onboarding/PrivacyView.h"
#include "home/onboarding/SetupVideoView.h"
#include "home/settings/SettingsView.h"
#include "home/settings/TVHelpView.h"
#include "home/settings/TvProductsView.h"
#include "home/survey/SurveyManager.h"

// What everybody should see first.
static const std::vector<GameId> featuredGames {GameId::Reaction, GameId::Skipnik, GameId::LaserDodge,
    GameId::VidirIrorPlayerVsPlayer, GameId::JambooParty, GameId::WhackAMole};

void RegisterHomeScenes(Scenes& scenes, std::vector<Template<GameTile>> tiles, GameList gamesWithoutTile) {
    // Captures copies, because the function runs after RegisterHomeScenes has returned and its
    // parameters are gone. Each load thus starts from the same tiles.
    scenes.Register("HomeUIScene", [tiles, gamesWithoutTile](SceneObject& scene) {
        // The negative order puts the floor behind screens of order 0.
        AddCourtFloor(AddScreen(scene, {.name = "Floor", .order = -1}));
        scene.Add("LoadingHelper").Add<ZU::HomeUISceneLoadingHelper>();
        scene.Add<NotificationManager>();
        scene.Add("HomeUISceneManager").Add<HomeUISceneManager>([&](HomeUISceneManager& manager) {
            manager.gameTiles = tiles;
            manager.gamesWithoutTile = gamesWithoutTile;
            // HomeView is the one view built from data given here: the tiles, and the games to put
            // first. The template of NotificationsView is written out in place, and its lambda
            // needs auto& to return the added component itself instead of a copy.
            manager.templates = {HomeView::StandardTemplate(tiles, featuredGames),
                OnboardingView::StandardTemplate(), SetupVideoView::StandardTemplate(),
                PrivacyView::StandardTemplate(), SettingsView::StandardTemplate(),
                TVHelpView::StandardTemplate(), TvProductsView::StandardTemplate(),
                SatisfactionSurveyFlow::StandardTemplate(), SessionVideoView::StandardTemplate(),
                Template<NotificationsView>("Notifications",
                    [](SceneObject& object) -> auto& { return object.Add<NotificationsView>(); })};
        });
    });
}
