#pragma once

#include "engine/async/Event.h"
#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/drills/holeinawall/ComparisonDisplay.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/core/Players.h"
#include "games/party/minigames/copycat/CameraBehaviour.h"
#include "games/party/minigames/copycat/CopyCatGameConfig.h"
#include "games/party/minigames/copycat/CopyCatRoundConfig.h"
#include "games/party/minigames/copycat/CopyCatStageLifecycleManager.h"
#include "games/party/minigames/copycat/PhotoCapturedEffect.h"
#include "pose/body/Pose.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <deque>
#include <memory>
#include <vector>

namespace Bomblin::CopyCat {

// Plays the rounds, as its animator times them: shows the cat, takes the photo, judges both players and shows
// the verdict.
class CopyCatStage : public Component {
public:
    // Set by the scene
    Ref<PartyGameCore> gameCore;
    std::shared_ptr<const CopyCatGameConfig> config = std::make_shared<CopyCatGameConfig>();
    std::vector<Level> levels; // are played in order, each in any order, and then anew
    Ref<CopyCatStageLifecycleManager> gameLifecycleStateListener;
    Ref<AudioSource> bgmSource;
    Ref<SketchRenderer> hintRenderer;
    Ref<CameraBehaviour> cameraBehaviour;
    Template<PhotoCapturedEffect> photoCapturedEffect;
    Ref<SceneObject> verdictShade; // may be missing
    bool showDebugComponents = false;

    float nextGameSpeed = 1; // from the next turn on
    float nextBgmSpeed = 1;

    Event<int, int> playerScoreUpdated; // the index of a round's winner, and the points

    const CopyCatRoundConfig* shownRound() const; // while its cat is seen

    void EndGame(); // also of a verdict that is under way

protected:
    void OnStart() override;

private:
    using Percentages = std::array<int, playerCount>;

    void StartGame();
    void HandleLifecycle(StageLifecycleState state);
    void HandlePoseDetected(const PoseDetection& detection);
    void SetupHintsForNextRound();
    void AddComparisonDisplays();
    void StartTurn();
    void EndPlayerTurns();
    int JudgePlayerPose(int playerIndex, const CopyCatRoundConfig& round) const;
    Task<void> ShowVerdict(Percentages percentages, CancellationToken game);
    void ClearVerdict();
    void ShadeStage(bool isShaded) const;

    std::deque<CopyCatRoundConfig> orderedPoses_;
    bool isCapturing_ = false;
    std::array<std::shared_ptr<Pose>, playerCount> lastDetectedPoses_; // also of an earlier turn
    std::vector<Ref<SceneObject>> spawnedThumbnailDisplays_;
    std::vector<Ref<Tarn::HoleInAWall::ComparisonDisplay>> comparisonDisplays_; // for developers, or none
    Lifetime game_;
};

} // namespace Bomblin::CopyCat
