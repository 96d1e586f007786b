/*
 * Turns the tracker's velocity samples into jump and fall events. On every sample, Detect first
 * updates the ground contact and then asks the profiles from the last to the first. Each reduces
 * its newest velocities to one number and compares it with its thresholds, until one of them
 * detects a jump. The flag jumping is shared by all profiles, so a jump found by one can be ended
 * by the fall of another, or by a timer if no fall is seen.
 */
#include "games/jump/detection/VelocityBasedJumpDetector.h"

#include "engine/core/Time.h"
#include "engine/text/TimeText.h"
#include "foundation/Logger.h"
#include "games/jump/detection/Deviation.h"

#include <fmt/format.h>

#include <algorithm>

namespace BunnyHop {

namespace {

constexpr float longestJumpSeconds = 0.6f;
constexpr int higherSamplesThatEndARise = 3;
enum Highlight { Accepted, Fall, Rejected };

float Reduce(Deviation deviation, const std::vector<TimedValue>& samples) {
    std::vector<float> values;
    for (const TimedValue& sample : samples)
        values.push_back(sample.value);
    return DeviationExtension::CalculateValue(deviation, values);
}

std::string Describe(const TimedValue& position) {
    return fmt::format("({:.2f}, {:.2f})", position.time, position.value);
}

} // namespace

void VelocityBasedJumpDetector::OnStart() {
    poseVelocityTracker->OnValuePopulated.Subscribe(*this, [this] { Detect(); });
}

void VelocityBasedJumpDetector::Detect() {
    // Comes before the profiles, since DetectJump asks for the ground contact as of this very
    // sample.
    ground_.Add(poseVelocityTracker->bodyHeights, jumping);
    for (auto config = jumpDetectionConfigs.rbegin(); config != jumpDetectionConfigs.rend(); ++config) {
        const bool hasJumped = DetectJump(*config);
        // After a jump, jumping is already true, so DetectFall could end it in the same sample:
        // its window may reach back to velocities from before the take-off.
        if (!hasJumped || config->mayFallAtTakeOff)
            DetectFall(*config);
        if (hasJumped)
            return;
    }
}

// ---- Samples -----------------------------------------------------------------------------------------

std::vector<TimedValue> VelocityBasedJumpDetector::GetSamples(const JumpDetectionConfig& config) const {
    const auto& history = poseVelocityTracker->nodeInstantVelocities;
    // In every mode, nothing is detected until jumpSampleSize velocities exist. CountNewerThan
    // reads the newest one, so an empty history has to stop here even if that size is 0.
    if (history.empty() || std::ssize(history) < config.jumpSampleSize)
        return {};
    return NewestVelocities(CountSamples(config));
}

std::vector<TimedValue> VelocityBasedJumpDetector::NewestVelocities(int count) const {
    const auto& history = poseVelocityTracker->nodeInstantVelocities;
    return {history.end() - std::min(count, int(history.size())), history.end()};
}

// The newest sample is within every window.
int VelocityBasedJumpDetector::CountNewerThan(float window) const {
    const auto& history = poseVelocityTracker->nodeInstantVelocities;
    // Measured from the newest sample and not from the clock: with poses 0.1 s apart, a window of
    // 0.15 s has two.
    const double start = history.back().time - window;
    return std::max(1, int(std::ranges::count_if(history, [start](const TimedValue& sample) {
        return sample.time >= start;
    })));
}

int VelocityBasedJumpDetector::CountSamples(const JumpDetectionConfig& config) const {
    switch (config.detectionSamplingMode) {
    case DetectionSamplingMode::MinWindowAndMinSample:
        return std::max(CountNewerThan(config.detectionWindow), config.jumpSampleSize);
    case DetectionSamplingMode::FixedWindow:
        return CountNewerThan(config.detectionWindow);
    case DetectionSamplingMode::FixedSample:
        return config.jumpSampleSize;
    case DetectionSamplingMode::Custom:
        return CountCustomSamples(config);
    }
    return int(poseVelocityTracker->nodeInstantVelocities.size());
}

// Takes jumpSampleSize velocities if a window has them, else fewer. With sizes 5 and 3 and poses
// 0.1 s apart, windows of 0.15 s and 0.35 s have 2 and 4, so 4 are taken. With 0.05 s and 0.06 s
// both have one, and the newest 3 are taken whatever their age.
int VelocityBasedJumpDetector::CountCustomSamples(const JumpDetectionConfig& config) const {
    int count = CountNewerThan(config.detectionWindow);
    if (count < std::min(config.jumpSampleSize, config.fallbackJumpSampleSize)) {
        Log("[Sample calculation] Still not enough samples, let use larger time window");
        count = std::max(count + 1, CountNewerThan(config.fallbackDetectionWindow));
    }
    if (count >= config.jumpSampleSize)
        return config.jumpSampleSize;
    if (count >= config.fallbackJumpSampleSize) {
        Log("[Sample calculation] Let's accept less samples");
        return count;
    }
    Log("[Sample calculation] Still not enough samples in the fallbackDetectionWindow, Let's just return the "
        "latest fallbackJumpSampleSize samples");
    return config.fallbackJumpSampleSize;
}

// ---- Jumps and falls ---------------------------------------------------------------------------------

bool VelocityBasedJumpDetector::DetectJump(const JumpDetectionConfig& config) {
    if (jumping)
        return false;
    const std::vector<TimedValue> samples = GetSamples(config);
    if (samples.empty())
        return false;
    float velocity = Reduce(config.jumpDeviation, samples);
    // The pair can only raise the value. As a RootMeanSquare, 1.0 and then 0.5 m/s give 0.79,
    // where the newest alone gives 0.5.
    if (config.mayTakeTwoSamples && samples.size() == 1)
        velocity = std::max(velocity, Reduce(config.jumpDeviation, NewestVelocities(2)));
    const double time = samples.back().time;
    // A quick rise is remembered by its sample time, so that a slower sample shortly after still
    // counts. With 0.11 s to last, a rise at 10.0 s helps a sample at 10.1 s, but not one at 10.2
    // s.
    if (velocity > config.lastingVelocityThreshold)
        quickRiseTime_ = time;
    const bool hasJustBeenQuick = time - quickRiseTime_ < config.lastingSeconds;
    if (velocity <= config.jumpVelocityThreshold && !hasJustBeenQuick)
        return false;

    const PoseVelocityTracker& tracker = *poseVelocityTracker;
    const TimedValue position = tracker.nodePositions.back();
    const TimedValue lowest = BackTraceLowestPosition(position);
    const float rise = position.value - lowest.value;
    const std::string details = fmt::format("velocity: {} detectionPosition: {} lowestPosition: {}", velocity,
        Describe(position), Describe(lowest));
    tracker.HighlightDotInGraph(
        tracker.displacementGraph, {lowest.time, lowest.value - tracker.initialPosition}, Accepted);
    // A threshold of 0 turns the check of the rise off. A rejection leaves jumping and
    // quickRiseTime_ alone, so the next sample can still become the jump, for instance when the
    // feet follow the chest a little later.
    if ((config.jumpDisplacementThreshold > 0 && rise < config.jumpDisplacementThreshold)
        || (config.mustLeaveGround && !ground_.HasEnded())) {
        tracker.HighlightDotInGraph(tracker.velocityGraph, samples.back(), Rejected);
        Log(fmt::format("Rejecting jump. {} jumpingDisplacement: {}", details, rise));
        return false;
    }

    jumping = true;
    // Otherwise the same rise could start a second jump right after a fall.
    quickRiseTime_ = 0;
    // Handlers must not add or remove profiles: config refers into the vector that Detect is still
    // walking through.
    if (invokeCallbacks)
        config.onJumpDetected.Raise({velocity, float(samples.size()), &config});
    tracker.HighlightDotInGraph(tracker.velocityGraph, samples.back(), Accepted);
    Log("Jump detected. " + details);
    lastJumpDetectPosition = position;
    lastJumpStartTime = Now().realSeconds();
    AutoRunUnsetJumpFlag();
    return true;
}

TimedValue VelocityBasedJumpDetector::BackTraceLowestPosition(const TimedValue& fromPosition) const {
    const auto& positions = poseVelocityTracker->nodePositions;
    TimedValue lowest = fromPosition;
    int higherInARow = 0;
    // An equal height counts as lower, so a flat stretch leads to its oldest sample. Back in time,
    // 0.30, 0.10, 0.12, 0.05 and three times 0.20 give 0.05, and nothing older is looked at. A
    // position that isn't in the history is returned as it is.
    for (auto sample = std::find(positions.rbegin(), positions.rend(), fromPosition);
         sample != positions.rend() && higherInARow < higherSamplesThatEndARise; ++sample) {
        const bool isLower = sample->value <= lowest.value;
        higherInARow = isLower ? 0 : higherInARow + 1;
        if (isLower)
            lowest = *sample;
    }
    return lowest;
}

void VelocityBasedJumpDetector::AutoRunUnsetJumpFlag() {
    // Ends a jump whose fall was not seen. Here onFallDetected isn't raised, and lastJumpEndTime
    // and lastJumpDuration keep their values.
    CallAfter(longestJumpSeconds, [this] {
        jumping = false;
        Log("Jump ended. auto unset variables.");
    });
}

bool VelocityBasedJumpDetector::DetectFall(const JumpDetectionConfig& config) {
    const PoseVelocityTracker& tracker = *poseVelocityTracker;
    if (!jumping || std::ssize(tracker.nodeInstantVelocities) < config.fallSampleSize)
        return false;
    if (Reduce(config.fallDeviation, NewestVelocities(config.fallSampleSize)) >= config.fallVelocityThreshold)
        return false;

    jumping = false;
    tracker.HighlightDotInGraph(tracker.velocityGraph, tracker.instantVelocity, Fall);
    // Without this, the timer of a jump at 0 s that fell at 0.3 s would end the next one, begun at
    // 0.4 s, already at 0.6 s.
    CancelCalls();
    lastJumpEndTime = Now().realSeconds();
    lastJumpDuration = std::chrono::seconds(int(lastJumpEndTime) - int(lastJumpStartTime));
    Log(fmt::format("Jump ended. Duration: {}.", DurationText(*lastJumpDuration)));
    if (invokeCallbacks)
        config.onFallDetected.Raise();
    return true;
}

void VelocityBasedJumpDetector::Log(const std::string& text) const {
    if (showLog)
        Logger::Log("VelocityBasedJumpDetector " + text);
}

// The numbers come from recordings of people who jump, skip, squat, dance and box. They hold from 10 poses a
// second on, where a quick skip has four: one of them may come just before the body is higher than at rest,
// and the next one when it has slowed down, so two count together.
VelocityBasedJumpDetector& AddJumpDetector(
    SceneObject& parent, CvDetectionManager& detection, int playerIndex) {
    SceneObject& object = parent.Add("JumpDetector");
    PoseVelocityTracker& tracker = object.Add<PoseVelocityTracker>([&](PoseVelocityTracker& added) {
        added.cvDetectionManager = detection;
        added.targetPlayerIndex = added.requiredPlayerIndex = playerIndex;
        added.targetNode = PoseNode::Chest;
        added.displacementUpperbound = 0.2f;
        added.scaleSmoothingSeconds = 1.4f;
    });
    return object.Add<VelocityBasedJumpDetector>([&](VelocityBasedJumpDetector& detector) {
        detector.poseVelocityTracker = tracker;
        // At 30 poses a second the window has three velocities, at 10 only one, so a second may be
        // taken. The 0.11 s let a quick rise count for one more pose at 10 a second.
        detector.jumpDetectionConfigs.push_back({.detectionWindow = 0.09f,
            .detectionSamplingMode = DetectionSamplingMode::FixedWindow,
            .jumpVelocityThreshold = 0.7f,
            .jumpDisplacementThreshold = 0.09f,
            .mustLeaveGround = true,
            .mayTakeTwoSamples = true,
            .lastingVelocityThreshold = 1,
            .lastingSeconds = 0.11f,
            .fallVelocityThreshold = -0.3f,
            .fallSampleSize = 2,
            .mayFallAtTakeOff = false});
    });
}

} // namespace BunnyHop
