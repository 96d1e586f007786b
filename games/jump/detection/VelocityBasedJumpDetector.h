#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "games/jump/detection/GroundContact.h"
#include "games/jump/detection/JumpDetectionConfig.h"
#include "games/jump/detection/PoseVelocityTracker.h"
#include "games/jump/detection/TimedValue.h"
#include "pose/CvDetectionManager.h"

#include <chrono>
#include <optional>
#include <string>
#include <vector>

namespace BunnyHop {

// Reports a jump as soon as the tracked point rises fast enough, which is at take-off. The next one can come
// when the point has begun to fall, or 0.6 s later.
class VelocityBasedJumpDetector : public Component {
public:
    // Set by the scene
    bool invokeCallbacks = true; // else jumps are detected, but nobody is told
    bool showLog = false;
    Ref<PoseVelocityTracker> poseVelocityTracker;
    std::vector<JumpDetectionConfig> jumpDetectionConfigs; // the last is asked first

    bool jumping = false;
    std::optional<TimedValue> lastJumpDetectPosition;
    double lastJumpStartTime = 0;
    double lastJumpEndTime = 0;
    std::optional<std::chrono::seconds> lastJumpDuration;

    std::vector<TimedValue> GetSamples(const JumpDetectionConfig& config) const; // velocities, oldest first
    bool DetectJump(const JumpDetectionConfig& config);
    bool DetectFall(const JumpDetectionConfig& config);

    // Where the rise began that has led to a position of the tracker's history.
    TimedValue BackTraceLowestPosition(const TimedValue& fromPosition) const;

protected:
    void OnStart() override;

private:
    void Detect();
    int CountNewerThan(float window) const;
    int CountSamples(const JumpDetectionConfig& config) const;
    int CountCustomSamples(const JumpDetectionConfig& config) const;
    std::vector<TimedValue> NewestVelocities(int count) const;
    void AutoRunUnsetJumpFlag();
    void Log(const std::string& text) const;

    GroundContact ground_;
    double quickRiseTime_ = 0;
};

// A tracker and a detector for one player, with one profile, which passes all that leaves the ground, from
// the lowest skip on.
VelocityBasedJumpDetector& AddJumpDetector(
    SceneObject& parent, CvDetectionManager& detection, int playerIndex = 0);

} // namespace BunnyHop
