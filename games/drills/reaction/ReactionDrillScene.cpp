/*
 * Puts the reaction drill together from a stage with its core, a player, and a rule object that is
 * given the config, the core and the target template. The full scene hands AddReactionDrill to
 * BuildGameScene as a function, while the demo calls it directly, starts the core it returns and
 * adds a virtual player. Both therefore play the same drill with the same settings.
 */
#include "games/drills/reaction/ReactionDrillScene.h"

#include "gameframework/demo/StartAtOnce.h"
#include "gameframework/ingame/GameStage.h"
#include "gameframework/managers/GameScene.h"
#include "games/drills/kit/DrillPlayers.h"
#include "games/drills/reaction/Reaction.h"
#include "games/drills/reaction/ReactionDrillRule.h"
#include "games/drills/targets/DemoPlayer.h"
#include "games/drills/targets/TargetTemplate.h"

namespace Reaction {

static constexpr float armsLength = 0.5f;

static std::shared_ptr<const ReactionDrillConfig> MakeConfig() {
    const auto config = std::make_shared<ReactionDrillConfig>();
    config->numHitsPerLevel = 6;
    config->numHitsPerLevelExtra = 3;
    // The chained assignment keeps both at 4, so a change here moves them together.
    config->numLevels = config->zeroIdleLevel = 4; // who never misses is there after some 40 s
    config->targetDurationBase = 4;
    // 4 s / 1.38^4 is about 1.10 s, so the time at the top also moves with the base and the number
    // of levels.
    config->levelSpeedup = 1.38f;          // 1.1 s at the top
    config->preferredWidthInMeters = 2.8f; // arm's length and one step, to either side
    config->targetRadius = 0.2f;
    config->roomAtEdges = 0.4f;
    config->spikesAside = 0.15f;
    config->radiusMultiplier = 0.6f; // nothing appears right at a hand

    config->UseStandardEffects();
    return config;
}

static ARGameCore& AddReactionDrill(SceneObject& game) {
    ARGameCore& core = AddGameStage(game, {.activity = ReactionActivity()});
    AddPlayer(game, core);

    game.Add("Rule").Add<ReactionDrillRule>([&](ReactionDrillRule& rule) {
        rule.config = MakeConfig();
        rule.gameCore = core;
        rule.targetTemplate = TargetTemplate(0.5f, armsLength);
    });
    return core;
}

void BuildReactionDrillScene(SceneObject& scene) { BuildGameScene(scene, ReactionTile(), AddReactionDrill); }

void BuildReactionDemo(SceneObject& scene) {
    StartAtOnce(AddReactionDrill(scene));
    scene.Add<DemoPlayer>();
}

} // namespace Reaction
