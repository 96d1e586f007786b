/*
 * Sets up the game in which the player copies the shape of a hole in a coming wall. AddRule
 * connects the Stage, which runs the rounds and judges the pose, with the wall: whenever the stage
 * raises roundStarted, the matching hole is cut and fitted, and its angles are offered to virtual
 * players. MakeLevels sorts the wall shapes into the levels that the stage plays through. The demo
 * player reads the hole from the wall itself and poses with some delay and error.
 */
#include "games/drills/holeinawall/PoseGame.h"

#include "engine/audio/AudioClip.h"
#include "engine/camera/VirtualPlayers.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/hud/HealthController.h"
#include "gameframework/kit/hud/Hearts.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "games/drills/holeinawall/ComparisonDisplay.h"
#include "games/drills/holeinawall/Stage.h"
#include "games/drills/holeinawall/Wall.h"
#include "games/drills/holeinawall/WallFitter.h"
#include "games/drills/holeinawall/WallShapes.h"
#include "games/drills/holeinawall/WallShow.h"
#include "games/drills/kit/DrillPlayers.h"

namespace Tarn::HoleInAWall {

namespace {

// Takes the shape of the hole once it is understood, for which anybody needs longer than to see that
// something has come. A sloppy player's arms sag, the more so towards the hands and by another angle each
// time, and some walls come before they know what to do.
class PosingDemoPlayer : public DemoPlayerBase {
    void Play() override {
        // Every call starts from a relaxed body, so each early return below leaves the player
        // simply standing there.
        body().Relax();
        const Ref<Wall> wall = ActiveScene().FindInChildren<Wall>();
        // With no hole coming, the attempt is dropped, so that the next wall gets a fresh one.
        if (!wall || !wall->hole() || wall->nearness <= 0) {
            attempt_.reset();
            return;
        }
        // The two random numbers add up to 1 on average and to 2 at most. An aimError of 0.05 thus
        // gives 6 degrees of sag on average and 12 at worst.
        constexpr float degreesPerError = 120; // on average
        if (!attempt_)
            attempt_ = {.understoodAt = Now().realSeconds() + Rng().Between(0.5f, 1.5f),
                .isPuzzled = RollBlunder(),
                .sag = degreesPerError * skill().aimError * (Rng().Between(0, 1) + Rng().Between(0, 1))};
        // A puzzled player stays relaxed for this whole wall.
        if (attempt_->isPuzzled || !HasReactedTo(Now().realSeconds() - attempt_->understoodAt))
            return;
        // A copy, so that the sagging arms don't change the hole itself.
        LimbAngles pose = *wall->hole();
        for (LimbAngles::Limb* arm : {&pose.leftArm, &pose.rightArm}) {
            // With a sag of 5 degrees the upper arm is off by 5 and the lower one by 10.
            arm->upper -= attempt_->sag;
            arm->lower -= 2 * attempt_->sag;
        }
        body().TakePose(pose);
    }

    // Rolled once for each wall and then kept, so that the delay and the sag don't change from one
    // call of Play to the next.
    struct Attempt {
        double understoodAt; // in real seconds
        bool isPuzzled;
        float sag; // in degrees
    };
    std::optional<Attempt> attempt_; // at the wall that is coming
};

// Wall shapes are numbered from 1. The last shape sets the number of levels, so the list mustn't
// be empty and no earlier shape may have a higher level: a last level of 2 makes room for levels 0
// to 2.
std::vector<Stage::Level> MakeLevels() {
    std::vector<Stage::Level> levels(std::size_t(WallShapes().back().level + 1));
    for (int index = 1; index <= int(WallShapes().size()); ++index)
        levels[std::size_t(WallShapeOf(index).level)].configs.push_back(CoachPoseConfigOf(index));
    return levels;
}

void AddRule(SceneObject& game, ARGameCore& core) {
    Stage& stage = game.Add("Stage").Add<Stage>();
    stage.gameCore = core;
    stage.gameElementContainer = AddWallShow(game);
    stage.coach = AddCoach(*stage.gameElementContainer);
    stage.healthController = Hud::AddHearts(game, core);
    stage.scoreController = AddHidden(Hud::Score(), game);
    stage.debugContainer = game.Add("Comparison").Add<ComparisonDisplay>();
    stage.debugContainer->transform().SetLocalPosition({1.5f, 0, 0});
    stage.levels = MakeLevels();
    stage.music = Sound("play-garden");
    stage.bgmSpeedDelta = 0.015f;
    stage.showsLastVerdict = true;

    // Inactive objects are searched too, since the stage switches this container on and off with
    // the game.
    Wall& wall = *stage.gameElementContainer->FindInChildren<Wall>(Search::InactiveToo);
    WallFitter& fitter = game.Add("WallFitter").Add<WallFitter>();
    fitter.gameCore = core;
    fitter.wall = wall;
    // The poseIndex of a config is also the number of its wall shape, which is how the hole comes
    // to match the coach. The hole is cut before Fit, so that the fitter works on the wall of this
    // round.
    stage.roundStarted.Subscribe(wall, [&wall, &fitter](const CoachPoseConfig& config) {
        const virtualplayer::LimbAngles& angles = WallShapeOf(config.poseIndex).angles;
        wall.CutHole(angles);
        fitter.Fit();
        VirtualPlayers::Current().offeredPose = angles; // for whoever plays by keys
    });
}

void DrawTile(ElementParent art) {
    // Nine tiles in three rows, 92 apart and 86 wide, so 6 remain between them. With three in a
    // row, even and odd indices form a chequered pattern.
    for (int i = 0; i < 9; ++i)
        TileArt::AddShape(art, {305 + i % 3 * 92, 65 + i / 3 * 92}, glm::vec2(86),
            i % 2 == 0 ? Color::Hex(0xD9CCFF) : white, {.cornerRadius = 16});
    TileArt::AddFigure(art, "coach-pose", {397, 160}, 296);
}

} // namespace

Drill PoseDrill() {
    return {.name = "HoleInAWall",
        .id = GameId::HoleInAWall,
        .key = "pose",
        .figure = "coach-pose",
        .floor = Look::mat,
        .art = DrawTile,
        .space = GameTile::MetadataTag::SmallSpace,
        .controls = {Control::TakePose},
        .addRule = AddRule,
        .addDemoPlayer = AddDemoPlayer<PosingDemoPlayer>,
        .video = {.start = 0.5f, .seconds = 6, .words = "YourTurn"}};
}

void AddPoseGame(GameCatalogue& games) { AddDrill(games, PoseDrill()); }

} // namespace Tarn::HoleInAWall
