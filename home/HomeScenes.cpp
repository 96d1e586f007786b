#include "home/HomeScenes.h"

#include "engine/scene/Scenes.h"
#include "foundation/ui/widgets/CourtFloor.h"
#include "home/HomeUISceneManager.h"
#include "home/HomeView.h"
#include "home/onboarding/OnboardingView.h"
#include "home/onboarding/PrivacyView.h"
#include "home/onboarding/SetupVideoView.h"

// What everybody should see first.
static const std::vector<GameId> featuredGames {GameId::Reaction, GameId::Skipnik, GameId::LaserDodge,
    GameId::VidirIrorPlayerVsPlayer, GameId::JambooParty, GameId::WhackAMole};

void RegisterHomeScenes(Scenes& scenes, std::vector<Template<GameTile>> tiles) {
    scenes.Register("HomeUIScene", [tiles](SceneObject& scene) {
        AddCourtFloor(AddScreen(scene, {.name = "Floor", .order = -1}));
        scene.Add("HomeUISceneManager").Add<HomeUISceneManager>([&](HomeUISceneManager& manager) {
            manager.templates = {HomeView::StandardTemplate(tiles, featuredGames),
                OnboardingView::StandardTemplate(), SetupVideoView::StandardTemplate(),
                PrivacyView::StandardTemplate()};
        });
    });
}
