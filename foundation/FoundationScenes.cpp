#include "foundation/FoundationScenes.h"

#include "engine/scene/Scenes.h"
#include "foundation/startup/StartupScenes.h"
#include "foundation/ui/CourtFloor.h"

void RegisterFoundationScenes(Scenes& scenes) {
    scenes.Register("SplashScene", BuildSplashScene);
    scenes.Register("InitialScene", BuildInitialScene);
    scenes.Register("HomeUIScene", [](SceneObject& scene) { AddCourtFloor(AddScreen(scene)); });
}
