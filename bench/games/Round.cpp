/*
 * Plays one round of a demo scene without anybody at the controls and returns its points and
 * length. Play sets up a world whose clock goes by frames, loads the scene, and steps by a
 * sixtieth of a second until the game is over or the time is up. After each step the Referee looks
 * up which game is in the scene and reads its count. The workers are waited for after each frame,
 * so their speed does not decide in which frame their work is done.
 */
#include "bench/games/Round.h"

#include "app/AllScenes.h"
#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/DataFolder.h"
#include "engine/core/RealTimeLimits.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "games/drills/melee/detection/AttackDetector.h"
#include "games/jump/skipnik/field/JumpRopeRomparo.h"
#include "games/party/core/PartyGameCore.h"
#include "games/pong/run/QuantumRunnerManager.h"
#include "games/rhythm/stats/GameStatsController.h"
#include "pose/networks/MlProcessorUtils.h"

#include <numeric>

namespace {

constexpr float frameSeconds = 1.0f / 60;

template <class T> Ref<T> Find() { return World::Current().scenes.root().FindInChildren<T>(); }

// What the game counts.
class Referee {
public:
    // To be made only after the scene is loaded, since it looks for the detector there once. The
    // subscription holds this object's address and lasts as long as counting_.
    Referee() {
        if (const auto attacks = Find<Game::SlayAttack::AttackDetectorsManager>())
            attacks->attackActionObserver.Subscribe(
                counting_, [this](Game::SlayAttack::AttackActionType) { ++attacks_; });
    }

    // The first game found decides. Without one of the four, the attacks seen so far and the
    // scores of all controllers are added: 3 attacks and scores of 10 and 5 give 18.
    double Points() const {
        if (const auto notes = Find<Rhythm::GameStatsController>())
            return notes->GetGameStats() ? notes->GetGameStats()->hit : 0;
        if (const auto ropes = Find<JumpRope::JumpRopeRomparo>()) {
            const std::vector<int> jumps = ropes->characterJumpCounts();
            return std::accumulate(jumps.begin(), jumps.end(), 0);
        }
        if (const auto party = Find<Bomblin::PartyGameCore>())
            return party->scores()[0] + party->scores()[1];
        // A match that has no run yet falls through to the sum below.
        if (const auto match = Find<VidirIror::QuantumRunnerManager>(); match && match->run())
            return match->run()->confirmed().state().vidirIrorGame.players[0].score; // for hits of the ball
        double points = attacks_;
        for (const Ref<ScoreController>& score :
            World::Current().scenes.root().FindAllInChildren<ScoreController>())
            points += score->score;
        return points;
    }

    static bool IsOver() {
        using GameState = CameraGameCore::GameState;
        const auto game = Find<ARGameCore>();
        const auto party = Find<Bomblin::PartyGameCore>();
        // The states are ordered, so those after Ending count as over too.
        return (game && game->state.value() >= GameState::Ending)
            || (party && party->state().value() >= GameState::Ending);
    }

private:
    int attacks_ = 0;
    Lifetime counting_;
};

void Step(World& world) {
    world.Step(frameSeconds);
    WaitForWorkers();
}

} // namespace

Round::Result Round::Play(const std::filesystem::path& dataFolder) const {
    World world(ClockSource::Frames);
    // Seeded before anything is loaded, so that chance in the loading follows the seed as well.
    world.random.Seed(seed);
    DemoSkill::Shared() = skill;
    SetRealTimeLimits(false);
    SetDataFolder(dataFolder);
    GameDataStore::instance().enableSceneRecorder = false;
    MlProcessorUtils::settings().networkThreads = 1; // several rounds are played side by side
    world.services.Get<Cameras>().Replace(
        {std::make_shared<VirtualCamera>(glm::ivec2(512, 288), PlayerGuide::Commands, posesPerSecond)});
    VirtualPlayers::Current().SetBuild(players);
    RegisterAllScenes(world.scenes);
    const Task<Ref<SceneObject>> loading = world.scenes.Load(demo, LoadMode::Single);
    // The loading goes on in the world's frames, so they have to be stepped for it to end.
    while (loading.IsRunning())
        Step(world);
    loading.result(); // throws if it failed

    const Referee referee;
    const double start = Now().gameSeconds();
    Result result;
    // The result is replaced after each step, so the last one holds when the loop ends. The time
    // is checked before a step, so a round can run over by up to a frame.
    while (result.seconds < mostSeconds && !Referee::IsOver()) {
        Step(world);
        result = {referee.Points(), Now().gameSeconds() - start};
    }
    return result;
}
