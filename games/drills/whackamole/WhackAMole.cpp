/*
 * Puts the mole game together for one or two players and adds it to the catalogue. The drills are
 * descriptions that name AddRule, which builds the scene: the field, the round, the mods, and a
 * board for each player. Music, clock and the closing sound are the business of MoleRound, while
 * the boards get levels made from a table. Score, hearts, clock and the game-over sign are created
 * once and handed to both the round and the boards, so two players share them.
 */
#include "games/drills/whackamole/WhackAMole.h"

#include "engine/audio/AudioSource.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/kit/HandTrail.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/body/StrikingHand.h"
#include "gameframework/kit/hud/DynamicHeartsHealthBarController.h"
#include "gameframework/kit/hud/Hearts.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "gameframework/kit/hud/Timer.h"
#include "games/drills/kit/DrillArt.h"
#include "games/drills/kit/DrillPlayers.h"
#include "games/drills/kit/DrillRule.h"
#include "games/drills/whackamole/Garden.h"
#include "games/drills/whackamole/MoleBoard.h"
#include "games/drills/whackamole/MoleDemoPlayer.h"
#include "games/drills/whackamole/MoleMods.h"
#include "games/drills/whackamole/MoleTemplates.h"
#include "games/drills/whackamole/MoleTestbed.h"
#include "games/drills/whackamole/WhackAMoleActivityPointsCalculator.h"
#include "pose/CvDetectionManager.h"

namespace WhackAMole {

namespace {

constexpr int gameSeconds = 90;
constexpr float hillY = 0.24f;
constexpr float clockAside = 180; // pixels

// What goes on around the boards: the music, and the clock, which ends the game if the hearts last.
class MoleRound : public DrillRule {
public:
    Ref<ScoreController> score;
    Ref<TimeController> clock;
    Ref<DynamicHeartsHealthBarController> hearts;
    Ref<SceneObject> gameOver;

private:
    void StartGame() override {
        // The score was added hidden and has to be shown here, since it lies outside the field
        // that appears with play.
        score->object().SetActive(true);
        PlayMusic(Sound("play-garden"));
        StartClock(*clock, gameSeconds);
        // Armor raises the hearts to 5, and then the clock moves 180 pixels to the left of where
        // the layout put it. With 3 hearts or fewer it stays.
        if (hearts->maxHealth > 3) { // they reach to the middle
            UIRectangle& panel = clock->timer->Background()->rectangle();
            panel.SetAnchoredPosition(panel.anchoredPosition() - glm::vec2(clockAside, 0));
        }
    }

    void EndGame() override {
        StopMusic();
        // If the sign is already up, the game ended in another way than by the clock, and the
        // sound for time running out would be wrong. The sign is taken down in both cases.
        if (!gameOver->IsActive())
            PlayEffect(Sound("time-up"));
        gameOver->SetActive(false);
    }
};

struct LevelRow {
    int completionScore;
    int molesUp;
    float pause;
    float speed;
    std::array<float, moleKindCount> weights; // plain, gold, spiky, thief, helmet
};

// Levels in order of play. Weights count in proportion to their row: in the second, gold has 1 of
// 9. Spiky moles and thieves gain weight later on, and the last row has no score to reach.
constexpr LevelRow levelRows[] = {
    {6, 2, 1.6f, 1, {1, 0, 0, 0, 0}},
    {18, 2, 1.4f, 1.1f, {6, 1, 2, 0, 0}},
    {40, 3, 1.3f, 1.25f, {5, 1, 2, 2, 0}},
    {75, 3, 1.2f, 1.45f, {4, 1, 2, 2, 2}},
    {120, 4, 1.1f, 1.7f, {3, 1, 3, 3, 2}},
    {0, 4, 1, 2, {2, 1, 3, 4, 2}},
};

// Two players score faster, and each has a smaller board.
MoleLevel MakeLevel(const LevelRow& row, bool isForTwo) {
    // The product comes before the division, as 8 / 5 alone would be 1 in whole numbers. So 18
    // becomes 144 / 5 = 28, rounded down, and the 0 of the last level stays 0. One mole fewer is
    // up at a time, which needs molesUp to be at least 2.
    MoleLevel level {.completionScore = isForTwo ? row.completionScore * 8 / 5 : row.completionScore,
        .numMolesMax = isForTwo ? row.molesUp - 1 : row.molesUp,
        .maxPunitiveMoles = 1,
        .respawnInterval = row.pause,
        .speed = row.speed};
    // The position in weights is the MoleKind. Kinds with weight 0 are left out of the level
    // altogether, so they need no special care when a mole is picked.
    for (std::size_t kind = 0; kind < row.weights.size(); ++kind)
        if (row.weights[kind] > 0)
            level.moles.push_back(MoleTemplate(MoleKind(kind), row.weights[kind]));
    return level;
}

// No hole lies before the belly of a single player, where hands rest.
MoleBoard& AddBoard(SceneObject& game, int playerIndex, bool isForTwo) {
    MoleBoard& board = game.Add("MoleBoard").Add<MoleBoard>();
    board.isMainMoleBoard = playerIndex == 0;
    board.playerIndex = playerIndex;
    board.hole = HoleTemplate();
    board.spawnInterval = 1;
    for (const LevelRow& row : levelRows)
        board.levels.push_back(MakeLevel(row, isForTwo));
    if (isForTwo) {
        // The boards don't overlap: at a scale of 0.8 the outer holes are 0.55 from the middle of
        // a board, so the inner ones lie about 0.35 to either side of the centre of the screen.
        board.transform().SetLocalPosition({playerIndex == 0 ? -0.9f : 0.9f, hillY, 0});
        board.transform().SetLocalScale(glm::vec3(0.8f));
        board.holePlaces = {{-0.69f, 0, 0}, {0, 0, 0}, {0.69f, 0, 0}};
    } else {
        board.transform().SetLocalPosition({0, hillY, 0});
        board.holePlaces = {{-1.22f, 0, 0}, {-0.55f, 0, 0}, {0.55f, 0, 0}, {1.22f, 0, 0}};
        board.smallestSize = 1.2f;
    }
    return board;
}

SceneObject& AddOrb(const PoseFollower& player, const char* hand) {
    // The hand may still be inactive when the scene is built, so the search includes inactive
    // objects. The player must have a child of that name, for the result is used unchecked.
    SceneObject& orb = player.object().FindNamed(hand, Search::InactiveToo)->Add("Orb");
    HandTrail& trail = orb.Add<HandTrail>();
    trail.order = Order::hands;
    trail.color = player.poseIndex == 0 ? Look::sun : Look::magenta;
    return orb;
}

void AddRule(SceneObject& game, ARGameCore& core) {
    const int playerCount = core.detectionManager->numOfPlayers;
    SceneObject& field = game.Add("Field"); // all that is only seen in play
    // The field starts hidden and the core shows it during play, which covers lawn, hearts,
    // players and boards at once. Score, clock, mods and round are put under the game instead.
    field.SetActive(false);
    core.enableDuringPlay.push_back(field);
    AddLawn(field);
    ScoreController& score = AddHidden(Hud::Score(), game);
    DynamicHeartsHealthBarController& hearts = Hud::HeartsBar().Instantiate(field);
    MoleMods& mods = AddMoleMods(game, core, hearts);

    MoleRound& round = game.Add("Round").Add<MoleRound>();
    round.gameCore = core;
    round.score = score;
    round.clock = AddHidden(Hud::Clock(), game);
    round.hearts = hearts;
    round.gameOver = Hud::AddGameOver(game);

    auto& activityPoints = game.Add<WhackAMoleActivityPointsCalculator>();
    activityPoints.gameId = core.activity->id;
    // The core asks this object for points, and it has to know the boards by the time its OnStart
    // runs, as it subscribes to them there.
    core.activityPointsCalculator = activityPoints;

    // The loop keeps the order of the players: HideFlamingHand uses playerIndex as the place in
    // the lists of hands, so entry i must belong to player i.
    for (int i = 0; i < playerCount; ++i) {
        const PoseFollower& player = AddPlayer(
            field, core, {.player = i == 0 ? CustomLabel::Key::Player1 : CustomLabel::Key::Player2});
        mods.playerFlamingLeftHands.push_back(AddOrb(player, "RightHand")); // detectors see a mirror image
        mods.playerFlamingRightHands.push_back(AddOrb(player, "LeftHand"));
        AddStrikingHands(player.object(), core, i);

        // Both boards write to the same score and hearts, so two players win and lose together.
        MoleBoard& board = AddBoard(field, i, playerCount == 2);
        board.gameCore = core;
        board.scoreController = score;
        board.dynamicHeartsHealthBar = hearts;
        board.gameOver = round.gameOver;
        board.bgm = core.audioSourceManager->backgroundAudio->object();
        board.clock = round.clock;
        board.mods = mods;
        activityPoints.moleBoards.push_back(board);
    }
}

void DrawHill(ElementParent art, glm::vec2 center, float scale, const char* mole) {
    const auto addOval = [&](glm::vec2 offset, glm::vec2 radii, const Color& color) {
        // The radii are doubled because AddShape is given the full size. Offsets and outlines
        // shrink by the same scale, so small hills keep their proportions.
        TileArt::AddShape(art, center + offset * scale, 2 * scale * radii, color,
            {.kind = ShapeKind::Ellipse, .outline = Look::casing * scale, .outlineColor = Look::ink});
    };
    addOval({0, 0}, holeRadii, earthColor);
    // Drawn between the hole and the clods, so that the earth covers the foot of the mole. At a
    // scale of 0.66 it is lifted by about 89 and is 231 in size.
    TileArt::AddFigure(art, mole, center - glm::vec2(0, 135) * scale, 350 * scale);
    for (const glm::vec3& clod : clods)
        addOval({clod.x, -clod.y}, clod.z * clodShape, clodColor);
}

void DrawTile(ElementParent art) {
    DrawHill(art, {392, 222}, 0.66f, "mole-plain");
    TileArt::AddSticker(art, "hammer", {206, 110}, 160, 20);
}

void DrawTileForTwo(ElementParent art) {
    DrawHill(art, {290, 226}, 0.46f, "mole-thief");
    DrawHill(art, {452, 200}, 0.52f, "mole-gold");
}

} // namespace

Drill WhackAMoleDrill() {
    return {.name = "WhackAMole",
        .id = GameId::WhackAMole,
        .key = "whack_a_mole",
        .body = SetupInstructionType::HalfBody,
        .figure = "mole-plain",
        .floor = Look::clay,
        .art = DrawTile,
        .space = GameTile::MetadataTag::SmallSpace,
        .controls = {Control::ComeNearer},
        .addRule = AddRule,
        .addDemoPlayer = AddDemoPlayer<MoleDemoPlayer>,
        .video = {.start = 4, .seconds = 9}};
}

// Starts from the drill for one and replaces what differs, so a change to the rule, the demo
// player or the video above reaches this one too. AddRule tells the two apart by the number of
// players.
Drill WhackAMoleForTwoDrill() {
    Drill drill = WhackAMoleDrill();
    drill.name = "WhackAMole2P";
    drill.id = GameId::WhackAMole2P;
    drill.key = "whack_a_mole_2p";
    drill.playerCount = 2;
    drill.figure = "mole-gold"; // the heart of the thief would lie under the help button
    drill.floor = Look::magenta;
    drill.art = DrawTileForTwo;
    drill.space = GameTile::MetadataTag::WideSpace;
    drill.controls.push_back(Control::Alone);
    return drill;
}

void AddWhackAMole(GameCatalogue& games) {
    AddDrill(games, WhackAMoleDrill());
    // The testbed is added here and not with the game for two, so it is registered once when both
    // are added.
    games.AddScene("MoleTestbed", BuildMoleTestbed);
    games.AddMods(MoleModCatalog(GameId::WhackAMole));
}

void AddWhackAMoleForTwo(GameCatalogue& games) {
    AddDrill(games, WhackAMoleForTwoDrill());
    // The mods are listed again under the second id, because ApplyMods asks for those of the
    // activity being played.
    games.AddMods(MoleModCatalog(GameId::WhackAMole2P));
}

} // namespace WhackAMole
