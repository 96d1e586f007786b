#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/storage/Json.h"
#include "foundation/session/Session.h"
#include "foundation/settings/JumpGameRecords.h"
#include "games/jump/bunnyhop/session/GamePlayAnalyticsData.h"
#include "games/jump/detection/JumpDetectionConfig.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <optional>
#include <string>

namespace BunnyHop {

// Measures each run, and reports what players do with levels. A scene has one, which goes with it.
class BunnyHopAnalyticsManager : public Component {
public:
    static const Ref<BunnyHopAnalyticsManager>& Instance();
    static void KillSelf();

    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    float shakyPoseThreshold = 0.05f; // of the picture's width, from one pose to the next

    std::optional<GamePlayAnalyticsData> data; // none before the first set-up

    // Of the last run that has ended. Sessions add them to their own.
    static const Json& analyticsProperties();

    void SetupStart();
    void SetupEnd(bool success);
    void GameEnd(float goalIndicatorProgress);

    // They count from a set-up that succeeded until the next one starts.
    void OnPoseDetected(const PoseDetection& poseDetection);
    void OnJumpDetected(const JumpDetectionInfo& info);

    static void TrackSelectBunnyHopLevel(
        const std::string& levelPath, const std::optional<JumpLevelRecord>& record);
    static void TrackStartBunnyHopLevel(
        const std::string& levelPath, const std::optional<JumpLevelRecord>& record);
    static void TrackBunnyHopLevelEvent(const std::string& eventName, const std::string& levelPath,
        const std::optional<JumpLevelRecord>& record);
    static void TrackReplayBunnyHopLevel(const std::string& levelPath, const Session* session);
    static void TrackExitBunnyHopLevel(const std::string& levelPath, const Session* session);
    static void TrackStartNextBunnyHopLevel(
        const std::string& fromLevel, const std::string& toLevel, const Session* session);

protected:
    void OnCreated() override;
    void OnStart() override;

private:
    bool IsMeasuring() const { return data && data->setupSuccess; }
};

} // namespace BunnyHop
