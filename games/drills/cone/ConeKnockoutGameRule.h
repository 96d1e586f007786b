#pragma once

#include "gameframework/kit/MovingAverage.h"
#include "games/drills/cone/ConeKnockoutGameConfig.h"
#include "games/drills/cone/ConeTarget.h"
#include "games/drills/kit/SoloDrillRule.h"

#include <array>

class Pose;
class PoseDetection;

namespace ConeKnockout {

// A shuttle run: one cone at a time stands on the floor, by turns at the left and at the right edge of the
// picture, or further in for who stands far away, and must be knocked over with a hand. The sooner, and the
// longer the way, the more it is worth.
class ConeKnockoutGameRule : public SoloDrillRule {
public:
    enum class State { Initialized, Idle, Calibrating, TargetAvailable };
    enum class DistanceBonus { Bonus, Normal, Degraded }; // from far to near

    struct Hand {
        Ref<SceneObject> collider;
        std::vector<Ref<SceneObject>> orbsColorTrail; // by level
        double lastValidTime = -1;                    // in real seconds
    };

    // Set by the scene
    std::shared_ptr<const ConeKnockoutGameConfig> config = std::make_shared<const ConeKnockoutGameConfig>();
    Template<ConeTarget> coneTemplate;
    std::array<Hand, 2> hands; // as in Pose::handBoxes

    // On the present level, in seconds
    float GetRoundDuration() const;
    float GetIdleDuration() const;

protected:
    void StartGame() override;
    void EndGame() override;
    void OnFrame() override;

private:
    // The player
    void HandlePoseResult(const PoseDetection& detection);
    void CheckDistanceBonusWithNewPixelsPerInch(double pixelsPerInch);
    void MoveHands(const Pose& pose, glm::vec2 frameSize);
    bool EstimateGround(const Pose& pose, glm::vec2 frameSize); // false if no shoe is seen
    glm::vec3 GetWorldPositionForPoseNode(glm::vec2 point, glm::vec2 frameSize) const;

    // Rounds
    void TransitionToTargetAvailableState();
    void TransitionToIdleState();
    void GenerateTarget();
    void UpdateConeTarget() const;
    float ShrunkByLevel(float value, float decay) const;
    void HandleRoundFailure();
    void ShowTrailsOfLevel() const;

    // Hits
    void HandleTargetHit(ConeTarget& cone);
    void HandleCorrectHit(ConeTarget& cone);
    int ScoreOf(const ConeTarget& cone) const;
    void Celebrate(const glm::vec3& place);

    State currentState_ = State::Initialized;
    MovingAverage pixelPerInch_ {16};
    DistanceBonus distanceBonus_ = DistanceBonus::Normal;
    float groundEstimationY_ = -0.09f;

    Ref<ConeTarget> coneTarget_;
    ConeTarget::Position conePosition_ = ConeTarget::Position::Left;
};

} // namespace ConeKnockout
