/*
 * Builds a kicking drill out of the general reaction rule: there is no rule of its own here, just
 * a config, a player whose legs can hit, and a demo player that strikes with its foot. The
 * description passes these on as functions, and AddRule puts the scene together when it is called.
 */
#include "games/drills/highkicks/HighKicks.h"

#include "engine/audio/AudioClip.h"
#include "gameframework/ingame/ARGameCore.h"
#include "games/drills/kit/DrillArt.h"
#include "games/drills/kit/DrillPlayers.h"
#include "games/drills/reaction/ReactionDrillRule.h"
#include "games/drills/targets/DemoPlayer.h"
#include "games/drills/targets/TargetTemplate.h"

namespace HighKicks {

namespace {

// Replaces just the strike; the rest of the behaviour comes from DemoPlayer.
class KickingDemoPlayer : public DemoPlayer {
    void Strike(glm::vec2 place) override { ReachWithFoot(place); }
};

std::shared_ptr<const Reaction::ReactionDrillConfig> MakeConfig() {
    const auto config = std::make_shared<Reaction::ReactionDrillConfig>();
    // Comes first, so that the sounds and values set below have the last word.
    config->UseStandardEffects();
    config->includesKicks = true;
    config->targetRadius = 0.22f; // feet are found less exactly than hands
    config->roomAtEdges = 0.44f;
    config->radiusMultiplier = 1.1f; // beyond the reach of a hanging hand
    config->highestOverHips = 0.18f;
    config->levelSpeedup = 1.25f; // 2.6 s at the top
    config->numHitsPerLevelExtra = 1;
    config->idleDurationBase = 0.9f; // to put the foot down
    config->doubleEnabled = false;
    config->persistantDoubleTargetLevel = 2;
    config->preferredWidthInMeters = 4;

    // assign drops whatever the list held, so it ends up with exactly five sounds: the same light
    // one at 0 to 3, and the one for a kick at 4.
    config->positiveSFXRefs.assign(4, Sound("hit-light-1"));
    config->positiveSFXRefs.push_back(Sound("hit-strong-1")); // a kick
    config->backgroundAudio = Sound("play-chase");
    return config;
}

void AddRule(SceneObject& game, ARGameCore& core) {
    // Goes with includesKicks in the config: the rule asks for kicks, so the player's legs have to
    // be able to hit.
    AddPlayer(game, core, {.hitsWithLegs = true});
    Reaction::ReactionDrillRule& rule = game.Add("Rule").Add<Reaction::ReactionDrillRule>();
    // The config, core and template are set right after the rule is added, so that they are there
    // when the game starts.
    rule.config = MakeConfig();
    rule.gameCore = core;
    rule.targetTemplate = TargetTemplate(0.7f); // feet can't stop as soon as hands
}

void DrawTile(ElementParent art) {
    DrillArt::AddTarget(art, {466, 104}, 0.66f);
    TileArt::AddFigure(art, "coach-kick", {326, 138}, 272);
}

} // namespace

Drill HighKicksDrill() {
    return {.name = "HighKicks",
        .id = GameId::HighKicks,
        .key = "high_kicks",
        .figure = "coach-kick",
        .floor = Look::clay,
        .art = DrawTile,
        .level = GameTile::Level::Intermediate,
        .controls = {Control::Kick},
        .addRule = AddRule,
        .addDemoPlayer = AddDemoPlayer<KickingDemoPlayer>};
}

void AddHighKicks(GameCatalogue& games) { AddDrill(games, HighKicksDrill()); }

} // namespace HighKicks
