/*
 * Builds a scene that shows the usual game screens without a real game or real people. Drawn
 * players take part in the set-up, then points come by themselves until a clock of 20 seconds runs
 * out and the core goes on to its ending. Leaving and restarting both load the scene again, so
 * each round begins with fresh objects.
 */
#include "gameframework/ingame/GameScreensScene.h"

#include "engine/camera/VirtualCamera.h"
#include "engine/core/World.h"
#include "engine/ui/Look.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/ingame/CompetitiveSessionController.h"
#include "gameframework/ingame/GameScreens.h"
#include "gameframework/ingame/GameStage.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"

namespace {

constexpr int playSeconds = 20;

// Points for being there.
class ScoreRain : public Component {
public:
    Ref<ARGameCore> core;
    Ref<CompetitiveSessionController> competition; // of two players

protected:
    void OnStart() override {
        core->state.Subscribe(*this, [this](ARGameCore::GameState state) {
            // Any change of state ends the repeated scoring of the round before, so no points are
            // added once the game is ending.
            CancelCalls();
            if (state == ARGameCore::GameState::Playing)
                StartRound();
        });
    }

private:
    void StartRound() {
        AddScore(Hud::Score().Instantiate(object()), 7);
        if (competition) {
            // Found before the right side's controller is added below the same object, so the
            // search can only meet the one from the score display.
            competition->leftScoreController = object().FindInChildren<ScoreController>();
            competition->rightScoreController = object().Add("Right").Add<ScoreController>();
            // The left side gets 7 points a second and the right side 5, so after 20 seconds they
            // have about 140 and 100, and the summary has a clear winner.
            AddScore(competition->rightScoreController, 5);
        }
        const Ref<TimeController> clock = Hud::Clock().Instantiate(object());
        // Subscribed before the timer starts, so that no update is missed. At 0 the core is set to
        // Ending, which comes back to the subscription in OnStart and stops the scoring.
        clock->timeUpdated.Subscribe(*this, [this](int remaining) {
            if (remaining == 0)
                core->state.Set(ARGameCore::GameState::Ending);
        });
        clock->StartTimer(playSeconds);
    }

    void AddScore(const Ref<ScoreController>& score, int points) {
        CallEvery(1, [score, points] { score->UpdateScore(points); });
    }
};

// At first the players don't stand as they should, so that one sees what the set-up makes of it.
class PlayersForShow : public Component {
public:
    // Read in OnStart, so it has to be set right after the component is added.
    int playerCount = 1;

protected:
    void OnStart() override {
        VirtualPlayers& players = World::Current().services.Get<VirtualPlayers>();
        players.SetCount(playerCount);
        players[0].Reach(virtualplayer::Side::Left, {0.98f, 0.5f});
        // Sixty steps of 1/30 second move the first player two seconds ahead at once, so the arm
        // is already raised when the set-up begins. It is lowered five seconds later.
        for (int i = 0; i < 60; ++i)
            players[0].Step(1 / 30.0f);
        CallAfter(5, [&players] { players[0].Lower(virtualplayer::Side::Left); });
    }
};

std::shared_ptr<ActivityBase> MakeGame(int playerCount) {
    const auto game = std::make_shared<ActivityBase>();
    game->id = playerCount == 1 ? GameId::Reaction : GameId::TwoPlayerReaction;
    game->name = "Reaction";
    game->floorColor = Look::clay;
    game->playButtonColor = Look::sun;
    game->playButtonTextColor = Look::ink;
    game->shortRule = "Hit the targets\nwith your hands!";
    // With one player the activity keeps its default summary.
    if (playerCount == 2)
        game->gameSummaryType = GameSummaryType::TwoPlayerGameSummary;
    return game;
}

// Takes the name by value, because loading in Single mode removes the scene, and with it the
// callback that holds the caller's string.
Task<void> ReloadScene(std::string name) { co_await World::Current().scenes.Load(name, LoadMode::Single); }

} // namespace

void BuildGameScreensScene(SceneObject& scene, int playerCount) {
    scene.Add("Players").Add<PlayersForShow>().playerCount = playerCount;
    scene.Add("Game", [&](SceneObject& game) {
        ARGameCore& core =
            AddGameStage(game, {.activity = MakeGame(playerCount), .numberOfPlayers = playerCount});
        ScoreRain& rain = game.Add("Score").Add<ScoreRain>();
        // Must be set before OnStart runs, which subscribes to the core's state without a check.
        rain.core = core;
        // One controller serves both: the core ends the session with it, and the rain gives it the
        // two score counters. With one player, competition stays empty and StartRound skips the
        // right side.
        if (playerCount == 2)
            core.sessionController = rain.competition =
                game.Add("Session").Add<CompetitiveSessionController>();
        GameUIManager& screens = AddGameScreens(game, core, SetupInstructionType::FullBody);
        const auto reload = [name = scene.name] { Forget(ReloadScene(name)); };
        screens.onExitGame.Subscribe(screens, reload);
        screens.onRestartGame.Subscribe(screens, [reload](const auto&) { reload(); });
    });
}
