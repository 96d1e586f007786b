#pragma once

#include "gameframework/kit/MovingAverage.h"
#include "games/drills/reaction/ReactionDrillConfig.h"
#include "games/drills/targets/HittableTarget.h"

#include <limits>

class ARGameCore;
class LevelController;
class PopScore;
class Pose;
class PoseDetection;
class ScoreController;
class TimeController;

namespace Reaction {

// The reaction drill of one player. Round after round, targets appear beside the player and wait to be struck
// before their time is over; some must not be touched. It gets faster with every level. Who stands far from
// the camera has longer ways, and gets more for each hit.
class ReactionDrillRule : public Component {
public:
    // Set by the scene
    std::shared_ptr<const ReactionDrillConfig> config;
    Ref<ARGameCore> gameCore;
    Template<HittableTarget> targetTemplate;
    Template<PopScore> popScoreTemplate;
    Template<ScoreController> scoreControllerTemplate;
    Template<TimeController> timeControllerTemplate;
    Template<LevelController> levelControllerTemplate;

protected:
    void OnStart() override;

private:
    enum class BodyPart { Foot, Hand, Knee };

    void StartGame();
    void EndGame();
    bool IsPlaying() const;
    void HandleTimerUpdate(const TimeController& timer);

    void HandlePoseResult(const PoseDetection& detection);
    void MeasureDistance(const Pose& pose);
    void MeasurePlayer(const Pose& pose);
    bool HasDistanceBonus() const;

    // Rounds
    void TransitionToTargetAvailableState();
    void TransitionToIdleState();
    void HandleRoundExpiryAndStateTransition();
    void GenerateTargets(float duration);
    HittableTarget& AddTarget(glm::vec2 place, HittableTarget::State kind, float duration);
    void AddTargetToAvoid(glm::vec2 place);
    int RecomputeNextRound(int next, bool isEnabled, int interval) const;
    void DismissRemainingTargets(TargetDisappearReason reason);
    bool HasTargetsToHit() const;

    // Hits
    void HandleTargetHit(const Ref<SceneObject>& target, const Ref<Collider>& collider);
    std::optional<BodyPart> BodyPartOf(const Ref<Collider>& collider) const;
    void HandleCorrectHit(HittableTarget& target, BodyPart part);
    void HandleIncorrectHit(HittableTarget& target);
    void Celebrate(const glm::vec3& place, int score);
    void GiveLevelBonus(int bonus);
    void Pop(const glm::vec3& place, int score) const;

    Ref<ScoreController> scoreController_;
    Ref<TimeController> timeController_;
    Ref<LevelController> levelController_;

    // What is known of the player. Places are in the world.
    MovingAverage pixelPerInch_ {16};
    glm::vec2 poseFrameSize_ {0};
    float widthNeededForBonus_ = 0; // in pixels of the frame
    float widthInRegion_ = std::numeric_limits<float>::infinity();
    float playerWidth_ = 0; // between the elbows
    float chestX_ = 0;

    bool startedTargetGeneration_ = false;
    std::vector<Ref<HittableTarget>> remainingTargets_;
    int currentRep_ = 0; // rounds so far
    int nextAvoidRep_ = -1;
    int nextDoubleRep_ = -1;
    float currentRoundDuration_ = 0;
    int streak_ = 0; // hits without a miss
};

} // namespace Reaction
