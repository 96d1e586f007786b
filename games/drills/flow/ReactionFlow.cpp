/*
 * Describes the ordered reaction drill for the catalogue and sets it up in a scene. The
 * description holds AddRule, DrawTile and the demo player as functions, so building it creates no
 * game objects. When AddRule is called, it adds the player and the rule, and hands the rule a
 * config of its own from MakeConfig.
 */
#include "games/drills/flow/ReactionFlow.h"

#include "engine/audio/AudioClip.h"
#include "gameframework/ingame/ARGameCore.h"
#include "games/drills/flow/OrderedReactionDrillRule.h"
#include "games/drills/kit/DrillArt.h"
#include "games/drills/kit/DrillPlayers.h"
#include "games/drills/targets/CountingDemoPlayer.h"
#include "games/drills/targets/HitBurst.h"
#include "games/drills/targets/TargetTemplate.h"

namespace ReactionFlow {

// Fields that aren't set here keep the defaults of OrderedReactionDrillConfig. The result is
// shared as const, so it is filled in completely before it is returned.
static std::shared_ptr<const OrderedReactionDrillConfig> MakeConfig() {
    const auto config = std::make_shared<OrderedReactionDrillConfig>();
    // The rule mirrors this for the right side, at 0.67.
    config->targetCenterX2 = 0.33f;
    config->targetCenterY1 = 0.3f; // below the clock
    config->targetCenterY2 = 0.76f;
    config->targetRadius = 0.2f;
    // Together with the next line this helps the player with the number that is due and makes it
    // harder to brush a wrong one by accident.
    config->expectedTargetRadiusMul = 1.25f;
    config->otherTargetRadiusMul = 0.5f;
    config->preferredWidthInMeters = 2.8f;
    config->roundDurationBase = 4.5f;
    // At level 10 a round still lasts 4.5 * 0.97^10, about 3.3 s.
    config->roundDurationDecay = 0.03f; // more targets make it harder, not less time

    config->burstTemplate = HitBurstTemplate();
    config->positiveSFXRef = Sound("hit-firm-3");
    config->bonusSFXRef = Sound("hit-bonus");
    config->negativeSFXRef = Sound("hit-avoid");
    config->levelUpSFXRef = Sound("level-up");
    config->levelDownSFXRef = Sound("level-down");
    config->backgroundAudio = Sound("play-garden");
    config->endGameRef = Sound("time-up");
    return config;
}

static void AddRule(SceneObject& game, ARGameCore& core) {
    AddPlayer(game, core);
    OrderedReactionDrillRule& rule = game.Add("Rule").Add<OrderedReactionDrillRule>();
    // The config, the core and the template have to be in place before the rule's StartGame, which
    // uses all three for its first round.
    rule.config = MakeConfig();
    rule.gameCore = core;
    rule.targetTemplate = TargetTemplate(0.5f, 0.3f); // the next round often begins under a hand
    rule.isBarFullAtTop = true;
}

static void DrawTile(ElementParent art) {
    DrillArt::AddTarget(art, {130, 150}, 0.56f, 1);
    DrillArt::AddTarget(art, {272, 100}, 0.68f, 2);
    DrillArt::AddTarget(art, {440, 150}, 0.86f, 3);
}

Drill ReactionFlowDrill() {
    return {.name = "OrderedReaction",
        .id = GameId::OrderedReaction,
        .key = "reaction_flow",
        .body = SetupInstructionType::HalfBody,
        .figure = "reaction-flow",
        .floor = Look::clay,
        .art = DrawTile,
        .level = GameTile::Level::Intermediate,
        .space = GameTile::MetadataTag::SmallSpace,
        .addRule = AddRule,
        .addDemoPlayer = AddDemoPlayer<CountingDemoPlayer>};
}

void AddReactionFlow(GameCatalogue& games) { AddDrill(games, ReactionFlowDrill()); }

} // namespace ReactionFlow
