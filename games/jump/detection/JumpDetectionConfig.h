#pragma once

#include "engine/async/Event.h"
#include "games/jump/detection/Deviation.h"

namespace BunnyHop {

struct JumpDetectionConfig;

// Which of the newest velocities the test for a jump looks at.
enum class DetectionSamplingMode {
    MinWindowAndMinSample, // those of the window, and at least so many
    FixedWindow,           // those of the window
    FixedSample,           // so many
    Custom,                // so many within the window; if there are too few, within the fallback window
};

struct JumpDetectionInfo {
    float detectedVelocity = 0; // metres a second
    float sampleSize = 0;
    const JumpDetectionConfig* config = nullptr; // that has detected it

    static JumpDetectionInfo Empty() { return {}; }
};

// What counts as a jump, and as the fall that ends it. Seconds, metres, and metres a second.
struct JumpDetectionConfig {
    float detectionWindow = 0;
    float fallbackDetectionWindow = 0;
    int fallbackJumpSampleSize = 1;
    DetectionSamplingMode detectionSamplingMode = DetectionSamplingMode::MinWindowAndMinSample;
    float jumpVelocityThreshold = 0;
    float jumpDisplacementThreshold = 0; // the least rise from the lowest point; 0 asks for none
    bool mustLeaveGround = false;        // as GroundContact tells
    bool mayTakeTwoSamples = false;      // where the window has one only, and that is too slow
    // So quick a rise counts for a while: positions are whole pixels, so feet that leave the ground by a few
    // centimetres may be seen to do so only when the chest has slowed down.
    float lastingVelocityThreshold = 0;
    float lastingSeconds = 0;
    int jumpSampleSize = 1;
    Deviation jumpDeviation = Deviation::Mean;
    Event<JumpDetectionInfo> onJumpDetected = {};
    Event<> onFallDetected = {};
    float fallVelocityThreshold = 0;
    int fallSampleSize = 1;
    Deviation fallDeviation = Deviation::Mean;
    bool mayFallAtTakeOff = true; // the same sample, while velocities may still hold the landing before
};

} // namespace BunnyHop
