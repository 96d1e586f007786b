#pragma once

#include "engine/async/Event.h"
#include "games/drills/holeinawall/CoachPoseConfig.h"
#include "games/drills/kit/DrillRule.h"

#include <deque>

class Animator;
class HealthController;
class Pose;
class PoseDetection;
class ScoreController;

namespace Tarn::HoleInAWall {

class ComparisonDisplay;

// Round after round, a coach strikes a pose and a wall with that hole comes nearer. When it has arrived, the
// player's pose is compared with the coach's; a bad one costs a heart. Animations keep the time, and every
// round plays a little faster.
class Stage : public DrillRule {
public:
    struct Level {
        std::vector<CoachPoseConfig> configs;
    };

    enum class PlayerVerdict { Bad, Cool, Great, Perfect };

    // The triggers of the coach's animation,
    struct PlayerCelebration {
        static constexpr const char* cheer = "CheerPlayer";
        static constexpr const char* boo = "BooPlayer";
        static const char* HashFor(PlayerVerdict verdict) {
            return verdict == PlayerVerdict::Bad ? boo : cheer;
        }
    };

    // and of the wall's.
    struct PlayerComment {
        static const char* HashFor(PlayerVerdict verdict);
    };

    // What the events of the wall's animation call.
    class AnimationListener : public Component {
    public:
        Event<> nextRound;
        Event<> startYourTurn;
        Event<> endYourTurn;

        void HandleAwait() const { nextRound.Raise(); }
        void HandleYourTurn(std::string_view state) const; // "Begin" or "End"
    };

    Event<CoachPoseConfig> roundStarted;

    // Set by the scene
    Ref<SceneObject> gameElementContainer; // with the wall's Animator; only active in play
    Ref<SceneObject> coach;                // with an Animator that knows "poseIndex"
    Ref<HealthController> healthController;
    Ref<ScoreController> scoreController;
    std::vector<Level> levels; // with one pose at least
    std::shared_ptr<AudioClip> music;
    float gameSpeedDelta = 0.05f; // from round to round
    float bgmSpeedDelta = 0.03f;
    bool showsLastVerdict = false;         // on the last wall, and no further one until the end
    bool showDebugComponents = false;      // and lose no hearts
    Ref<ComparisonDisplay> debugContainer; // may be missing, if that is off

    // Of a similarity from 0 to 100
    static PlayerVerdict VerdictOf(double similarity);
    static int PointsOf(double similarity);

protected:
    void OnStart() override;
    void StartGame() override;
    void EndGame() override;

private:
    void GenerateOrderedPoses();
    void SetGameSpeed(float gameSpeed, float bgmSpeed) const;
    void PoseCaptured(const PoseDetection& detection);
    void StartNextRound();
    void StartYourTurn();
    void EndYourTurn();
    double CompareWith(const CoachPoseConfig& config) const;

    Ref<Animator> containerAnimator_;
    Ref<Animator> coachAnimator_;
    std::deque<CoachPoseConfig> orderedPoses_; // that of this round first
    bool isCapturing_ = false;
    bool hasLost_ = false;
    std::shared_ptr<Pose> lastDetectedPose_; // may be of an earlier turn
    float nextGameSpeed_ = 1;
    float nextBgmSpeed_ = 1;
};

} // namespace Tarn::HoleInAWall
