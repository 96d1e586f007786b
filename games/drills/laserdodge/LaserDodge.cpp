/*
 * Describes the drill to the game catalogue: its tile, its controls, and the functions that build
 * its rule and its demo player. The rule is the tunnel that AddTunnel sets up, with settings and
 * sounds laid over its defaults. The component gallery is entered beside it as a scene of its own.
 */
#include "games/drills/laserdodge/LaserDodge.h"

#include "engine/audio/AudioClip.h"
#include "gameframework/GameCatalogue.h"
#include "games/drills/laserdodge/ComponentGallery.h"
#include "games/drills/laserdodge/DodgeFlowTunnel.h"
#include "games/drills/laserdodge/DodgingDemoPlayer.h"
#include "games/drills/laserdodge/TunnelScenery.h"

namespace LaserDodge {

static void AddRule(SceneObject& game, ARGameCore& core) {
    // The tunnel's object is still inactive when it is returned, and its first level starts on
    // activation, so what is set here counts from the beginning.
    DodgeFlowTunnel& tunnel = AddTunnel(game, core);
    tunnel.planeOpacity = 0.6f;
    tunnel.planeFade = 0.5f; // so that the next one can be read
    // Long enough for the sparks, which live 0.7 seconds at most.
    tunnel.planeDestroyTime = 1;
    tunnel.music = Sound("play-chase");
    tunnel.hitSound = Sound("laser-pass");
    tunnel.levelCompletedSound = Sound("level-up");
    tunnel.levelFailedSound = Sound("level-down");
    tunnel.warpSound = Sound("whoosh-long");
    tunnel.endingSound = Sound("time-up");
}

static void DrawTile(ElementParent art) {
    TileArt::AddFigure(art, "ninja", {372, 148}, 240, -16);
    // Each beam is two strokes along the same points, the narrow white one added after the wide
    // lime one as its core.
    for (const auto& [color, width] : {std::pair(Look::lime, 16.f), std::pair(white, 5.f)}) {
        TileArt::AddStroke(art, {-160, 115}, {580, 14}, width, color);
        TileArt::AddStroke(art, {-160, 272}, {580, 178}, width, color);
    }
}

Drill LaserDodgeDrill() {
    return {.name = "LaserDodge",
        .id = GameId::LaserDodge,
        .key = "laser_dodge",
        .figure = "ninja",
        .floor = Look::mat,
        .art = DrawTile,
        .level = GameTile::Level::Intermediate,
        .controls = {Control::Walk, Control::Squat, Control::Lean, Control::Jump},
        .addRule = AddRule,
        .addDemoPlayer = AddDemoPlayer<DodgingDemoPlayer>};
}

void AddLaserDodge(GameCatalogue& games) {
    AddDrill(games, LaserDodgeDrill());
    games.AddScene("LaserDodgeComponentGallery", BuildComponentGallery);
}

} // namespace LaserDodge
