#include "app/AllScenes.h"

#include "app/films/FilmScenes.h"
#include "app/showcase/ShowcaseScenes.h"
#include "foundation/FoundationScenes.h"
#include "gameframework/GameFrameworkScenes.h"
#include "games/drills/DrillScenes.h"
#include "games/drills/DrillTiles.h"
#include "home/HomeScenes.h"
#include "pose/PoseScenes.h"

void RegisterAllScenes(Scenes& scenes) {
    RegisterShowcaseScenes(scenes);
    RegisterFilmScenes(scenes);
    RegisterPoseScenes(scenes);
    RegisterFoundationScenes(scenes);
    RegisterGameFrameworkScenes(scenes);
    RegisterDrillScenes(scenes);
    RegisterHomeScenes(scenes, {ReactionTile()});
}
