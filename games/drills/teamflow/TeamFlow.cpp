/*
 * Builds the scenes of two drills that share a board: one against the clock with rising levels and
 * a bonus, one for survival with hearts. A Drill only describes a game; its addRule function
 * creates the rule and everything the rule refers to. Both such functions fill a config, hand it
 * to the rule, let SetUpBoard add places, players and an empty level set, and then add levels and
 * their own displays. AddLevel needs that level set, so it has to come after SetUpBoard.
 */
#include "games/drills/teamflow/TeamFlow.h"

#include "engine/audio/AudioClip.h"
#include "engine/render/ScreenEffects.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/hud/HealthController.h"
#include "gameframework/kit/hud/Hearts.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/LevelController.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/drills/kit/DrillArt.h"
#include "games/drills/kit/DrillPlayers.h"
#include "games/drills/targets/CountingDemoPlayer.h"
#include "games/drills/targets/FixedTargetLocationController.h"
#include "games/drills/targets/HitBurst.h"
#include "games/drills/targets/TargetTemplate.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionGameRule.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionGameSurvivalRule.h"

namespace TeamFlow {

using Config = TwoPlayerOrderedReactionGameConfig;

// ---- The board -------------------------------------------------------------------------------------

static std::shared_ptr<Config> CommonConfig() {
    // A new config for each call, so a drill can change its own without touching the other's. The
    // rule holds it as const, which is why the values are filled in here and by the callers.
    const auto config = std::make_shared<Config>();
    config->targetRadius = 0.17f;
    // Numbers that are not due get half the radius, 0.085 instead of 0.17, so a hand on its way to
    // the due one can brush past them.
    config->otherTargetRadiusMul = 0.5f;
    // A number touched by mistake while mistakes are forgiven stays on the board and can still be
    // hit in its turn.
    config->keepsForgivenTargets = true;
    config->hitTargetAdjustableSfx = Sound("hit-tone");
    config->negativeSfx = Sound("hit-avoid");
    return config;
}

// The tag says whose place it is, and it has to match the tag of that player's colliders for a
// touch to count.
static void AddMarker(FixedTargetLocationController& markers, glm::vec2 place, const std::string& tag) {
    SceneObject& marker = markers.object().Add("Marker");
    marker.tag = tag;
    marker.transform().SetLocalPosition({place, 0});
    markers.targetLocations.push_back(marker);
}

// Four places around each player, so that a hanging hand touches none.
static void SetUpBoard(OrderedBoardRule& rule, SceneObject& game, ARGameCore& core) {
    FixedTargetLocationController& places = game.Add("Places").Add<FixedTargetLocationController>();
    // Each place is given for Player2 and mirrored for Player1: (0.3, 0.6) also becomes (-0.3,
    // 0.6), which makes eight in all. The first one must name its type, since the loop can't
    // deduce it from plain braces.
    for (const glm::vec2 place : {glm::vec2(0.3f, 0.6f), {0.35f, 1.35f}, {1.55f, 0.6f}, {1.43f, 1.35f}}) {
        AddMarker(places, {-place.x, place.y}, "Player1");
        AddMarker(places, place, "Player2");
    }

    rule.gameCore = core;
    rule.players = AddTwoPlayers(game, core);
    rule.orderedTargetLocationController = places;
    rule.levelSet = game.Add("Levels").Add<TwoPlayerOrderedReactionLevelSet>();
    rule.scoreController = AddHidden(Hud::Score(), game);
    rule.targetPrefab = TargetTemplate(0.5f, 0.3f);
    rule.targetHitExplosionPrefab = HitBurstTemplate();
    rule.popScorePrefab = Hud::FloatingScore();
}

struct LevelRow {
    // Both players get this many, so 3 puts 6 numbers in a round. SetUpBoard gives each player
    // four places, and 4 fills them.
    int numbersPerPlayer;
    float seconds;
    int points;
    int bonusPoints; // 0 has no bonus target
};

static void AddLevel(TwoPlayerOrderedReactionLevelSet& levels, const LevelRow& row) {
    // The bonus outlasts the numbers, because it can only be won once they are all hit. With 9
    // seconds for the numbers it gets 12.
    constexpr float secondsForBonus = 3;
    // Each level has an object of its own, so that a single one can be made inactive and is then
    // passed over.
    TwoPlayerOrderedReactionLevel& level = levels.object().Add("Level").Add<TwoPlayerOrderedReactionLevel>();
    // Two completed rounds lead to the next level.
    level.numOfRoundsToNextLevel = 2;
    level.numOfOrderedTargetsPerPlayer = row.numbersPerPlayer;
    level.targetExpiryTime = row.seconds;
    level.orderedTargetScore = row.points;
    level.numOfBonusTargets = row.bonusPoints > 0 ? 1 : 0;
    level.bonusTargetScore = row.bonusPoints;
    level.bonusTargetTimeExpiry = row.seconds + secondsForBonus;
    // The order of this list is the order of the climb, so rows have to be added from easy to
    // hard.
    levels.allLevels.push_back(level);
}

// ---- Against the clock -----------------------------------------------------------------------------

static void AddTimedRule(SceneObject& game, ARGameCore& core) {
    const std::shared_ptr<Config> config = CommonConfig();
    config->bonusTargetsWait = true; // it lies on the way from one number to the next
    // Shows the players that the bonus is not due yet: it stays dark while numbers are left and
    // then takes on its own colour.
    config->darkensBonusTargets = true;
    config->useBonusTargetSfx = true;
    config->bonusTargetSfx = Sound("hit-bonus");
    config->levelUpSfx = Sound("level-up");
    config->levelDownSfx = Sound("level-down");
    config->backgroundAudio = Sound("play-garden");
    config->endGameSfx = Sound("time-up");

    TwoPlayerOrderedReactionGameRule& rule = game.Add("Rule").Add<TwoPlayerOrderedReactionGameRule>();
    rule.config = config;
    SetUpBoard(rule, game, core);
    rule.timeController = AddHidden(Hud::Clock(), game);
    rule.levelController = AddHidden(Hud::Level(), game);
    rule.levelBonusLocation = {0, 0.3f, 0}; // clear of what the last target was worth
    rule.bonusTargetLocationController = game.Add("BonusPlace").Add<FixedTargetLocationController>();
    AddMarker(*rule.bonusTargetLocationController, {0, 1}, ""); // between them, like a high five

    // In the order of LevelRow's fields. The third row means 6 numbers, 9 seconds, 5 points for
    // each number and 20 for the bonus. The fourth keeps the 6 numbers but allows only 7 seconds.
    const LevelRow rows[] = {{1, 5, 3, 0}, {2, 7, 4, 0}, {3, 9, 5, 20}, {3, 7, 6, 30}, {4, 8, 8, 40}};
    for (const LevelRow& row : rows)
        AddLevel(*rule.levelSet, row);
}

static void DrawTimedTile(ElementParent art) {
    DrillArt::AddTarget(art, {200, 190}, 0.52f, 1);
    DrillArt::AddTarget(art, {312, 104}, 0.64f, 2, Look::magenta);
    DrillArt::AddTarget(art, {456, 170}, 0.74f, 3);
}

// FlowSurvivalDrill starts from a copy of this, so a change here reaches both games unless that
// function sets the field again.
Drill TeamFlowDrill() {
    return {.name = "TwoPlayerOrderedReaction",
        .id = GameId::TwoPlayerOrderedReaction,
        .key = "team_flow",
        .playerCount = 2,
        .figure = "team-flow",
        .floor = Look::magenta,
        .art = DrawTimedTile,
        .level = GameTile::Level::Intermediate,
        .hasBestScore = false, // the two games below share an id, and so a record
        .controls = {Control::Alone},
        .addRule = AddTimedRule,
        .addDemoPlayer = AddDemoPlayer<CountingDemoPlayer>};
}

void AddTeamFlow(GameCatalogue& games) { AddDrill(games, TeamFlowDrill()); }

// ---- Survival --------------------------------------------------------------------------------------

static void AddSurvivalRule(SceneObject& game, ARGameCore& core) {
    const std::shared_ptr<Config> config = CommonConfig();
    config->gameMode = Config::GameMode::Survival;
    // The game also ends when the last number is hit, so this is set far beyond the few that a
    // short game needs.
    config->survivalLevelLastId = 999;
    config->survivalGoodHitCooldown = 0.3f; // with longer ones, a quick pair would empty the board
    // Twice as long as after a good hit, so a mistake also keeps its place empty for longer.
    config->survivalBadHitCooldown = 0.6f;

    TwoPlayerOrderedReactionGameSurvivalRule& rule =
        game.Add("Rule").Add<TwoPlayerOrderedReactionGameSurvivalRule>();
    rule.config = config;
    SetUpBoard(rule, game, core);
    // The only level: the game starts with 4 numbers on 8 places, and its growth comes from
    // refilling places, not from climbing. At 1 point per number the score is also the count of
    // right hits.
    AddLevel(*rule.levelSet, {.numbersPerPlayer = 2, .seconds = 20, .points = 1, .bonusPoints = 0});
    rule.healthController = Hud::AddHearts(game, core);
    // The value passed along is ignored, so the screen flashes red at each update, whatever number
    // of hearts is left.
    rule.healthController->onHealthUpdated.Subscribe(
        rule, [](int) { ScreenEffects::Current().Flash(Look::red.WithAlpha(0.5f), 0.2f); });
}

static void DrawSurvivalTile(ElementParent art) {
    DrillArt::AddTarget(art, {250, 176}, 0.64f, 8);
    DrillArt::AddTarget(art, {370, 104}, 0.72f, 9, Look::magenta);
    TileArt::AddSticker(art, "red-heart", {466, 200}, 140, 10);
}

Drill FlowSurvivalDrill() {
    // What is not replaced below stays shared, including the id, the two players, the controls and
    // the demo player.
    Drill drill = TeamFlowDrill();
    drill.name = "FlowSurvival";
    drill.key = "flow_survival";
    drill.figure = "flow-survival";
    drill.art = DrawSurvivalTile;
    drill.level = GameTile::Level::Advanced;
    // This is what makes it a different game; the other fields only change how it is listed and
    // shown.
    drill.addRule = AddSurvivalRule;
    return drill;
}

void AddFlowSurvival(GameCatalogue& games) { AddDrill(games, FlowSurvivalDrill()); }

} // namespace TeamFlow
