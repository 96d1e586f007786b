/*
 * Builds the duel of two players who get the same targets at the same time, one in each half of
 * the picture. The drill's description leads to AddRule, which makes the players first, then the
 * generator that needs them, the cards, the clock and the scores, and hands everything to
 * TwoPlayerReactionGameRule. The middle line and the scores begin hidden and are shown by the rule
 * when play starts. The session controller is exchanged on the way for one that knows both scores.
 */
#include "games/drills/duel/ReactionDuel.h"

#include "engine/audio/AudioClip.h"
#include "engine/render/components/ShapeRenderer.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/CompetitiveSessionController.h"
#include "gameframework/kit/body/StrikingHand.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/drills/duel/TwoPlayerReactionGameRule.h"
#include "games/drills/duel/TwoPlayerScoreController.h"
#include "games/drills/kit/DrillArt.h"
#include "games/drills/kit/DrillPlayers.h"
#include "games/drills/targets/DemoPlayer.h"
#include "games/drills/targets/HitBurst.h"
#include "games/drills/targets/RandomLocationTargetGenerator.h"
#include "games/drills/targets/TargetTemplate.h"
#include "games/drills/targets/TargetTypeConfig.h"
#include "games/drills/targets/TargetTypePoolController.h"
#include "games/drills/targets/TwoPlayerAreaTransform.h"

namespace ReactionDuel {

static std::shared_ptr<const TwoPlayerReactionGameConfig> MakeConfig() {
    const auto config = std::make_shared<TwoPlayerReactionGameConfig>();
    config->roundDelay = 0.6f;
    config->targetRadius = 0.19f;
    config->hitSfx = Sound("hit-firm-1");
    config->negativeSfx = Sound("hit-avoid");
    config->backgroundAudio = Sound("play-chase");
    config->endGameSfx = Sound("time-up");
    return config;
}

// Each letter is a target: N is to be hit, A to be avoided.
static TargetTypePoolController& AddCards(SceneObject& game) {
    SceneObject& pool = game.Add("Cards");
    // A card is dealt to both players, so "NNA" puts out six targets. Each card needs at least one
    // N: hitting the last N is what clears a player's side, and a card of A alone would have to
    // run out or be hit wrongly.
    for (const std::string card : {"N", "N", "N", "NA", "NA", "NA", "NN", "NN", "NNA", "NAA"}) {
        TargetTypeConfig& kinds = pool.Add(card).Add<TargetTypeConfig>();
        for (const char letter : card)
            kinds.list.push_back(
                letter == 'N' ? HittableTarget::State::Normal : HittableTarget::State::Avoid);
    }
    return pool.Add<TargetTypePoolController>();
}

// Places are drawn in the left half, and the right one gets the same.
static RandomLocationTargetGenerator& AddGenerator(
    SceneObject& game, const std::vector<Ref<SceneObject>>& players) {
    TwoPlayerAreaTransform& right = *players[1]->Find<TwoPlayerAreaTransform>();
    // Opposite directions on purpose: the right player's pose is taken over to the left half,
    // where places are drawn, and the chosen places are brought back to the right.
    right.poseTransform = TwoPlayerAreaTransform::TransformType::FromRightToLeft;
    right.targetTransform = TwoPlayerAreaTransform::TransformType::FromLeftToRight;

    SceneObject& area = game.Add("TargetArea");
    area.transform().SetLocalPosition({-0.89f, 0.965f, 0}); // with room for three targets beside a body
    // Reaches from -1.59 to -0.19 across and from 0.45 to 1.48 in height, so it stays left of the
    // middle at x = 0.
    area.transform().SetLocalScale({1.4f, 1.03f, 1});
    RandomLocationTargetGenerator& generator = area.Add<RandomLocationTargetGenerator>();
    generator.targetArea = area;
    generator.players = players;
    generator.numOfTrials = 600; // bodies leave little of it
    return generator;
}

static SceneObject& AddMiddleLine(SceneObject& game) {
    constexpr int dashCount = 12;
    constexpr float top = 1.53f, step = 0.133f;
    SceneObject& line = game.Add("MiddleLine");
    line.SetActive(false);
    for (int i = 0; i < dashCount; ++i) {
        ShapeRenderer& dash = line.Add("Dash").Add<ShapeRenderer>();
        // The dashes run down from 1.53 to 0.067 (1.53 - 11 x 0.133), with gaps of 0.053 between
        // them.
        dash.transform().SetLocalPosition({0, top - float(i) * step, 0});
        dash.size = {0.019f, 0.08f};
        dash.look = {.color = white, .cornerRadius = 1, .outline = 0.009f, .outlineColor = Look::ink};
    }
    return line;
}

static TwoPlayerScoreController& AddScores(SceneObject& game, ARGameCore& core) {
    SceneObject& object = game.Add("Scores");
    object.SetActive(false);
    TwoPlayerScoreController& scores = object.Add<TwoPlayerScoreController>();
    scores.canvas = object;
    // The order matters: the rule gives index 0 the points of "Player1" and index 1 those of
    // "Player2".
    for (const int playerIndex : {0, 1})
        scores.scoreControllers.push_back(Hud::PlayerScore(playerIndex).Instantiate(object));

    CompetitiveSessionController& sessions = core.object().Add<CompetitiveSessionController>();
    sessions.leftScoreController = scores.scoreControllers[0];
    sessions.rightScoreController = scores.scoreControllers[1];
    // The core has to be pointed at the new controller as well, since the one it held is destroyed
    // here. Whoever takes the core's session controller should do so after this.
    core.sessionController->Destroy();
    core.sessionController = sessions;
    return scores;
}

static void AddRule(SceneObject& game, ARGameCore& core) {
    TwoPlayerReactionGameRule& rule = game.Add("Rule").Add<TwoPlayerReactionGameRule>();
    rule.config = MakeConfig();
    rule.gameCore = core;
    // Comes before the hands and the generator, which both reach into this list. The generator
    // needs a second player with an area transform.
    rule.players = AddTwoPlayers(game, core);
    for (const int playerIndex : {0, 1}) // bodies leave so little room that targets come upon hanging hands
        AddStrikingHands(*rule.players[std::size_t(playerIndex)], core, playerIndex);
    rule.targetGenerator = AddGenerator(game, rule.players);
    rule.poolController = AddCards(game);
    rule.targetPrefab = TargetTemplate(0.5f, 0.3f);
    rule.targetHitExplosionPrefab = HitBurstTemplate();
    rule.popScorePrefab = Hud::FloatingScore();
    rule.timeController = AddHidden(Hud::Clock(), game);
    rule.gameUi = AddMiddleLine(game);
    rule.twoPlayerScoreController = AddScores(game, core);
}

// The second one is a little slower, or every round would be a tie.
static void AddRival(SceneObject& scene, int playerIndex) {
    DemoPlayer& player = scene.Add<DemoPlayer>();
    player.playerIndex = playerIndex;
    // Player 0 reacts at once, player 1 after 0.15 s.
    player.secondsToHesitate = 0.15f * float(playerIndex);
}

static void DrawTile(ElementParent art) {
    DrillArt::AddTarget(art, {290, 168}, 0.8f);
    DrillArt::AddTarget(art, {450, 112}, 0.8f, 0, Look::magenta);
    TileArt::AddSticker(art, "high-voltage", {372, 136}, 150, 10);
}

Drill ReactionDuelDrill() {
    return {.name = "TwoPlayerReaction",
        .id = GameId::TwoPlayerReaction,
        .key = "reaction_duel",
        .playerCount = 2,
        .figure = "reaction-duel",
        .floor = Look::magenta,
        .art = DrawTile,
        .hasBestScore = false,
        .isDuel = true,
        .controls = {Control::Alone},
        .addRule = AddRule,
        .addDemoPlayer = AddRival};
}

// Enters the duel with the standard tile and scene for a drill, unlike games that build a scene of
// their own.
void AddReactionDuel(GameCatalogue& games) { AddDrill(games, ReactionDuelDrill()); }

} // namespace ReactionDuel
