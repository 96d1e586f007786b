#include "foundation/FoundationScenes.h"

#include "engine/scene/Scenes.h"
#include "foundation/startup/StartupScenes.h"

void RegisterFoundationScenes(Scenes& scenes) {
    scenes.Register("SplashScene", BuildSplashScene);
    scenes.Register("InitialScene", BuildInitialScene);
}
