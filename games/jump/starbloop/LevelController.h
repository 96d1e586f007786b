#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "foundation/session/Session.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/jump/starbloop/Bird.h"
#include "games/jump/starbloop/LevelState.h"
#include "games/jump/starbloop/Pipe.h"

#include <optional>
#include <vector>

namespace FlappyJump {

class InstructionCanvas;
class Scenery;

// Runs one match, from the players' first jump to the last crash. Gates come from the right, ever narrower.
// Whoever flies longest wins, and that time in milliseconds is the score.
class LevelController : public Component {
public:
    using State = LevelState;
    enum class Difficulty { Easy, Medium, Hard, Impossible };

    static constexpr int mostPlayers = 4;

    // Set by the scene
    Ref<ARGameCore> gameCore;
    Ref<GameUIManager> gameUIManager; // a demo has none
    Template<Bird> birdTemplate;
    Template<PoseFollower> playerTemplate;
    Ref<InstructionCanvas> instructionCanvas;
    Ref<AudioSource> helicopterSound;
    std::optional<int> playerCountOverride; // else as many as were chosen on the landing view
    float pipeSpawnTimeOverride = 0;        // above 0: the seconds between gates, whatever the difficulty
    bool comparesAsIfAbreast = false;       // or gates come to the right flyers first, and the others win
    float earthQuakeShakeDuration = 0.4f;
    float earthQuakeShakeSpeed = 20;
    float earthQuakeShakeSize = 1.2f;

    Ref<Scenery> scenery; // comes with the match
    ReactiveProperty<State> state {State::Idle};
    float pipeMoveSpeed = 0.6f;
    float pipeSpawnTimer = 0; // seconds since the last gate

    const std::vector<Ref<Bird>>& birds() const { return birds_; }
    const std::vector<Pipe>& pipeList() const {
        return pipeList_;
    } // from the left; the bottom one of a gate first
    int GetPipesSpawned() const { return pipesSpawned_; }
    int GetPipesPassedCount() const { return pipesPassedCount_; }

    Difficulty GetDifficulty() const; // by the gates so far
    void SetDifficulty(Difficulty difficulty);
    bool ShouldSpawnPipe() const;
    void CreateGapPipes(float gapY, float gapSize, float xPosition);
    void CreatePipe(float height, float xPosition, bool createBottom);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    int PlayerCount() const;
    void SetupBindings();
    void CreateBirds();
    void CreateBird(int lane, int laneCount);
    void HandleBirdState(Bird::State birdState);
    bool AreAllBirds(Bird::State birdState) const;
    void GatherBirds();
    void LowerWorld();
    void StartPlaying();
    void MovePipes();
    void SpawnPipeIfDue();
    void EndMatch();
    void WriteResult(Session& session) const;

    float gapSize_ = 1;
    float pipeSpawnTimerMax_ = 4;
    int pipesSpawned_ = 0;
    int pipesPassedCount_ = 0;
    std::vector<Pipe> pipeList_;
    std::vector<Ref<Bird>> birds_;
    double gameSetupTime_ = 0; // real seconds
    double gameStartTime_ = 0; // game seconds
};

} // namespace FlappyJump
