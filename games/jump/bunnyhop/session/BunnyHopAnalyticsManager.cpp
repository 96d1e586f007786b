/*
 * Measures a run from the camera's poses and the detected jumps, and sends events about set-ups
 * and levels. A run goes through SetupStart, SetupEnd and GameEnd in this order; poses and jumps
 * are gathered in data once the set-up has succeeded. GameEnd condenses them into properties kept
 * outside the component, where they can be read without it. The level events are static and need
 * no instance.
 */
#include "games/jump/bunnyhop/session/BunnyHopAnalyticsManager.h"

#include "engine/core/ProcessValue.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "games/jump/bunnyhop/levels/JumpLevelRecords.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/Pose.h"

namespace BunnyHop {

static ProcessValue<Ref<BunnyHopAnalyticsManager>> instance;

const Ref<BunnyHopAnalyticsManager>& BunnyHopAnalyticsManager::Instance() { return *instance; }

void BunnyHopAnalyticsManager::KillSelf() {
    // The handle is cleared after the object is destroyed, so a second call finds nothing to do.
    if (*instance)
        (*instance)->object().Destroy();
    *instance = {};
}

const Json& BunnyHopAnalyticsManager::analyticsProperties() { return GameplayAnalyticsProperties(); }

void BunnyHopAnalyticsManager::OnCreated() {
    *instance = *this;
    // Drops the results of the previous scene, so they are not reported as this one's before its
    // first run has ended.
    GameplayAnalyticsProperties() = nullptr;
}

void BunnyHopAnalyticsManager::OnStart() {
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { OnPoseDetected(detection); });
}

// ---- A run -------------------------------------------------------------------------------------------

void BunnyHopAnalyticsManager::SetupStart() {
    // A whole new object clears counters, samples and aggregated metrics at once. Its setupSuccess
    // is false, which stops the measuring until SetupEnd reports success.
    data = GamePlayAnalyticsData {.setupStartTime = Now().realSeconds()};
}

void BunnyHopAnalyticsManager::SetupEnd(bool success) {
    // value() throws std::bad_optional_access if no set-up was started; the plain accesses after
    // it rely on this check.
    data.value().setupEndTime = Now().realSeconds();
    data->setupSuccess = success;
    AnalyticsManager::shared().TrackEvent(
        "bunny_hop_setup_end", {{"success", success}, {"setup_duration", data->setupDuration()}});
}

void BunnyHopAnalyticsManager::GameEnd(float goalIndicatorProgress) {
    data.value().levelProgress = goalIndicatorProgress;
    // Must come before the properties are read, which include the aggregated metrics. A second
    // GameEnd without a new SetupStart throws here. Frames that arrive later still go into data,
    // but not into the published properties.
    data->ComputeAggregatedData();
    GameplayAnalyticsProperties() = data->analyticsProperties();
}

void BunnyHopAnalyticsManager::OnPoseDetected(const PoseDetection& poseDetection) {
    if (!IsMeasuring())
        return;
    // Counted before the player is looked for, so frames without one lower the detection rate: 80
    // poses in 100 frames give 0.8.
    ++data->totalFrames;
    const PlayerPose* player = poseDetection.GetPlayerPose(0);
    if (!player)
        return;

    const Pose& pose = *player->pose;
    // In shares of the picture, so the threshold means the same at every resolution: x = 320 in a
    // picture 640 wide is 0.5.
    const glm::vec2 position = pose.Chest().ToVector2() / poseDetection.frameSize;
    // Compares with the last stored pose, which may be several frames old if the player was lost
    // in between. With a threshold of 0.05, a step from 0.50 to 0.56 is shaky and one to 0.54 is
    // not. Vertical movement is left out, and the new pose is stored afterwards, or it would be
    // compared with itself.
    if (!data->poses.empty() && std::abs(position.x - data->poses.back().position.x) > shakyPoseThreshold) {
        ++data->shakyPoseFrameCount;
        Logger::Log("Shaky Pose detected");
    }
    data->poses.push_back({.time = data->secondsSinceSetup(),
        .position = position,
        .posePixelsPerInch = float(pose.pixelsPerInch),
        .poseCount = poseDetection.NumOfPlayers(),
        .headDetected = pose.Nose().isDetected,
        .chestDetected = pose.Chest().isDetected,
        .hipDetected = pose.LeftHip().isDetected && pose.RightHip().isDetected});
    ++data->detectedFrames;
}

void BunnyHopAnalyticsManager::OnJumpDetected(const JumpDetectionInfo& info) {
    // Jumps during the set-up or after a failed one are dropped, just as poses are.
    if (IsMeasuring())
        data->jumps.push_back({data->secondsSinceSetup(), info.detectedVelocity});
}

// ---- Levels ------------------------------------------------------------------------------------------

static void TrackWithSession(const std::string& eventName, Json properties, const Session* session) {
    // The session may be null; the event then carries the level paths alone.
    if (session)
        properties.update(session->analyticsProperties());
    AnalyticsManager::shared().TrackEvent(eventName, properties);
}

void BunnyHopAnalyticsManager::TrackSelectBunnyHopLevel(
    const std::string& levelPath, const std::optional<JumpLevelRecord>& record) {
    TrackBunnyHopLevelEvent("bunny_hop_select_level", levelPath, record);
}

void BunnyHopAnalyticsManager::TrackStartBunnyHopLevel(
    const std::string& levelPath, const std::optional<JumpLevelRecord>& record) {
    TrackBunnyHopLevelEvent("bunny_hop_start_level", levelPath, record);
}

void BunnyHopAnalyticsManager::TrackBunnyHopLevelEvent(const std::string& eventName,
    const std::string& levelPath, const std::optional<JumpLevelRecord>& record) {
    Json properties {{"level_path", levelPath}};
    // Without a record its properties are left out instead of sent as zeros, so a level with no
    // record can be told from one with a poor result.
    if (record)
        properties.update(GetAnalyticsProperties(*record));
    AnalyticsManager::shared().TrackEvent(eventName, properties);
}

void BunnyHopAnalyticsManager::TrackReplayBunnyHopLevel(
    const std::string& levelPath, const Session* session) {
    TrackWithSession("bunny_hop_replay_level", {{"level_path", levelPath}}, session);
}

void BunnyHopAnalyticsManager::TrackExitBunnyHopLevel(const std::string& levelPath, const Session* session) {
    TrackWithSession("bunny_hop_exit_level", {{"level_path", levelPath}}, session);
}

void BunnyHopAnalyticsManager::TrackStartNextBunnyHopLevel(
    const std::string& fromLevel, const std::string& toLevel, const Session* session) {
    TrackWithSession(
        "bunny_hop_start_next_level", {{"from_level_path", fromLevel}, {"to_level_path", toLevel}}, session);
}

} // namespace BunnyHop
