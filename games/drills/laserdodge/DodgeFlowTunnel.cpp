/*
 * Runs a tunnel of planes, each of which blocks one side of a line; the player clears one by
 * having no detected body point on that side when it arrives. OnFrame adds planes, moves the
 * carrier towards the nearest and decides whether the level is over, while captured poses clear
 * planes through HandlePoseResult. Both share planes_, nearest first. LevelCompleted and
 * LevelFailed pass through EndLevelAndScheduleNext, which starts the next level after a pause;
 * levelEnded_ halts the frame work meanwhile. FinishGame closes the game when the clock runs out.
 */
#include "games/drills/laserdodge/DodgeFlowTunnel.h"

#include "engine/async/Waits.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/render/ScreenEffects.h"
#include "engine/render/components/MeshRenderer.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Look.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/DeveloperKeys.h"
#include "gameframework/kit/body/CoordinateConverter.h"
#include "gameframework/kit/hud/PopText.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/drills/laserdodge/BeamTrack.h"
#include "games/drills/laserdodge/LaserDodgeLevelProgressBar.h"
#include "pose/body/PoseDetection.h"

#include <fmt/format.h>

namespace LaserDodge {

using TimeState = TimeController::TimeState;

constexpr glm::vec3 scorePlace(-1.3f, 1.25f, 0);
constexpr glm::vec3 levelUpPlace(0, 1.05f, 0);

// ---- The game --------------------------------------------------------------------------------------

void DodgeFlowTunnel::OnCreated() { carrier_ = object().Add("Carrier"); }

void DodgeFlowTunnel::OnStart() {
    if (timeController) {
        // The clock is not started through StartClock, because its end has to pass through
        // FinishGame, with a sound and a delay before FinishPlay.
        timeController->timeDidUpdate.Subscribe(
            *this, [this](const TimeController&, int time) { TimeDidUpdate(time); });
        timeController->StartTimer(gameDuration);
    }
    HideLaserBeam();
    UpdateLevelStyle();
    levelProgressBar->LevelChanged(LevelNumPlanes());
    // Connects StartGame and EndGame to the state of the core.
    DrillRule::OnStart();
}

void DodgeFlowTunnel::StartGame() {
    // Subscribed when play begins, so earlier poses clear nothing.
    gameCore->didCapturePose.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseResult(detection); });
    PlayMusic(music);
}

void DodgeFlowTunnel::EndGame() {
    // Ends a level change that is still waiting, which would otherwise start another level.
    // CancelCalls does the same for delayed calls, such as the start of a warp.
    game_.End();
    CancelCalls();
    StopMusic();
    levelEnded_ = true;
    RemoveAllPlanes();
}

// For developers, the space bar passes a plane, and the arrows end a level.
void DodgeFlowTunnel::OnFrame() {
    if (levelEnded_)
        return;
    for (const Ref<BeamTrack>& beam : frameBeams)
        beam->SetLength(LevelTimeRemainingRatio());
    // Planes are added before the test for an empty list below, since a level that has just begun
    // has none yet and would count as completed. Distances are updated after the carrier has
    // moved, so that they are those of this frame.
    GeneratePlanes();
    MoveCarrierToNextPlane();
    UpdatePlanes();
    if (DeveloperKeyWentDown(Key::Space) && HasPlaneArrived())
        ClearNextPlane();
    // Tested before the time, so clearing the last plane in the frame in which time runs out still
    // completes the level.
    if (planes_.empty() || DeveloperKeyWentDown(Key::Up))
        LevelCompleted();
    else if ((!InfiniteMode() && LevelTimeRemainingRatio() <= 0) || DeveloperKeyWentDown(Key::Down))
        LevelFailed();
}

void DodgeFlowTunnel::TimeDidUpdate(int time) {
    // Set at each update of the clock, so the speed returns even if the end of a warp has just put
    // it back to 1.
    if (InfiniteMode())
        SetTunnelEffectSpeed(warpEffectAcceleration);
    // If the clock ends during a level change, levelEnded_ is set and nothing happens here;
    // StartCurrentLevel then finds the clock ended and finishes the game.
    if (time < 1 && !levelEnded_ && IsPlaying())
        FinishGame();
}

void DodgeFlowTunnel::FinishGame() {
    // Stops OnFrame, and keeps a further clock update from finishing the game twice.
    levelEnded_ = true;
    PlayEffect(endingSound);
    SetTunnelEffectSpeed(1);
    RemoveAllPlanes();
    CallAfter(endingDelay, [this] { FinishPlay(); });
}

// ---- Planes ----------------------------------------------------------------------------------------

void DodgeFlowTunnel::GeneratePlanes() {
    // With the carrier at 10, a gap of 2 and 4 visible planes, the horizon is 16: a new level gets
    // planes at 12, 14 and 16, and the next follows once the carrier reaches 12.
    const float horizon = CarrierDepth() + (visiblePlanes - 1) * planeGap;
    while (
        (levelNumPlanesGenerated_ < LevelNumPlanes() || InfiniteMode()) && levelNextPlaneDepth_ <= horizon) {
        AddPlane();
        levelNextPlaneDepth_ += planeGap;
        ++levelNumPlanesGenerated_;
    }
}

// The pivot lies on the free side, so that the player has to move.
void DodgeFlowTunnel::AddPlane() {
    const PlaneAngles::Draw draw = angles_.Next(planeAngleExclusivity, planeAngleAxisAffinity);
    Log(LogLevel::Line,
        fmt::format("Create plane: {}, z={:.1f}, raw_excl={:.3f} {:.3f}, raw_angle={:.3f}, angle={:.3f}",
            levelNumPlanesGenerated_, levelNextPlaneDepth_, draw.rawExclusionStart, draw.rawExclusionEnd,
            draw.rawAngle, draw.angle));
    // The quarter of the angle's range from 0 to 1 picks the pivot: 0.6 gives index 2. An angle of
    // exactly 1 would give 4 and is held at 3.
    const glm::vec2 pivot =
        ComputePivots(Frame(), pivotRectSize, pivotRectAlign)[std::size_t(std::min(3, int(draw.angle * 4)))];
    const PlaneLine line = PlaneLine::Through(pivot, draw.angle);

    MeshRenderer& mesh = planeTemplate.Instantiate(*carrier_);
    mesh.transform().SetLocalPosition({0, 0, levelNextPlaneDepth_});
    for (const glm::vec2& corner : BlockedPolygon(line, Frame()))
        mesh.vertices.push_back({.position = {corner, 0}, .texturePoint = corner});
    // A fan of triangles around the first corner: 5 corners give 0 1 2, 0 2 3 and 0 3 4. This
    // needs a convex outline; fewer than 3 corners give no triangle.
    for (std::uint16_t i = 2; i < mesh.vertices.size(); ++i)
        mesh.indices.insert(mesh.indices.end(), {0, std::uint16_t(i - 1), i});
    // Depths grow as planes are added, so the front of the list stays the nearest.
    planes_.push_back({mesh, line});
}

float DodgeFlowTunnel::DistanceFromHit(const Plane& plane) const {
    return plane.mesh->transform().localPosition().z - CarrierDepth();
}

void DodgeFlowTunnel::MoveCarrierToNextPlane() {
    if (planes_.empty())
        return;
    // The step never goes past the plane: with 0.05 left and a step of 0.2 the carrier moves 0.05.
    // It then waits there until the plane is cleared or the level ends.
    const float way = std::clamp(DistanceFromHit(planes_.front()), 0.f, Now().frameSeconds() * planeSpeed);
    // The carrier moves towards negative z while its planes keep their depth within it, so the
    // planes come nearer.
    carrier_->transform().SetLocalPosition({0, 0, -(CarrierDepth() + way)});
}

void DodgeFlowTunnel::UpdatePlanes() {
    // Kept above 0, because a planeFade over 1 would make the base negative, and its power to a
    // fraction is not a number. With a fade of 0.4, a plane two gaps away has 0.36 of
    // planeOpacity.
    const float shareKept = std::max(std::numeric_limits<float>::min(), 1 - planeFade);
    for (Plane& plane : planes_) {
        const float gaps = DistanceFromHit(plane) / planeGap;
        plane.hittable = gaps < earlyHitMargin;
        // Planes are visited nearest first, and an active beam is left alone, so it stays with the
        // front plane until ClearNextPlane hides it.
        if (plane.hittable && laserBeam && !laserBeam->IsActive())
            EnableLaserBeam(plane);
        // A plane exactly on the horizon is still hidden; it appears once the carrier has moved
        // on.
        plane.mesh->object().SetActive(gaps < visiblePlanes - 1);
        plane.mesh->color.alpha = std::pow(shareKept, gaps) * planeOpacity;
    }
}

// Its own up points into the blocked side.
void DodgeFlowTunnel::EnableLaserBeam(const Plane& plane) const {
    laserBeam->SetActive(true);
    // An up vector turned by an angle a is (-sin a, cos a), which is set equal to the normal here.
    // A normal of (1, 0) gives -90 degrees.
    laserBeam->transform().SetLocalAngle(glm::degrees(std::atan2(-plane.line.normal.x, plane.line.normal.y)));
    laserBeam->transform().SetLocalPosition({plane.line.NearestTo(Frame().center()), 0});
}

void DodgeFlowTunnel::HideLaserBeam() const {
    if (laserBeam)
        laserBeam->SetActive(false);
}

void DodgeFlowTunnel::HandlePoseResult(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(0);
    // Without a player in sight the plane stays. The arrival is tested first, as front() needs a
    // plane in the list.
    if (HasPlaneArrived() && player && !HitTest(planes_.front(), *player->pose, detection.frameSize))
        ClearNextPlane();
}

bool DodgeFlowTunnel::HitTest(const Plane& plane, const Pose& pose, glm::vec2 frameSize) const {
    return std::any_of(pose.nodes.begin(), pose.nodes.end(), [&](const PoseNode& node) {
        const glm::vec2 place = CoordinateConverter::RectSpaceToWorldSpace(
            *gameCore->videoFrameTransform, node.ToVector2(), frameSize);
        // One detected node on the blocked side is enough for a hit; a node exactly on the line is
        // still free.
        return node.isDetected && plane.line.DepthOf(place) > 0;
    });
}

// It bursts into sparks along its edge.
void DodgeFlowTunnel::ClearNextPlane() {
    // A copy, since a reference would dangle after pop_front.
    const Plane plane = planes_.front();
    planes_.pop_front();
    ++levelNumPlanesCleared_;
    Log(LogLevel::Line, fmt::format("Cleared {} planes.", levelNumPlanesCleared_));
    // Just the mesh is switched off; the object lives on for planeDestroyTime, because the sparks
    // are its child. As it has left planes_, RemoveAllPlanes doesn't cut the burst short.
    plane.mesh->SetEnabled(false);
    plane.mesh->object().DestroyAfter(planeDestroyTime);
    ParticleSystem& sparks = *plane.mesh->object().FindInChildren<ParticleSystem>();
    // The normal points into the blocked side, so the spark area is moved by half its width to
    // begin at the edge.
    sparks.transform().SetLocalPosition(
        {plane.line.NearestTo(Frame().center()) + plane.line.normal * sparks.area.x / 2.0f, 0});
    sparks.Play();
    // Lets UpdatePlanes light the beam again for the next plane.
    HideLaserBeam();

    levelProgressBar->LevelProgressChanged(levelNumPlanesCleared_);
    PlayEffect(hitSound);
    if (scoreController) {
        // The count has already gone up, so the first plane of a level is scored as 1.
        const int score = CalcScore(currentLevel_, levelNumPlanesCleared_);
        scoreController->UpdateScore(score);
        Pop("+" + std::to_string(score), scorePlace);
    }
}

void DodgeFlowTunnel::RemoveAllPlanes() {
    HideLaserBeam();
    for (const Plane& plane : planes_)
        plane.mesh->object().Destroy();
    planes_.clear();
}

// ---- Levels ----------------------------------------------------------------------------------------

float DodgeFlowTunnel::LevelDuration() const {
    // With 10 seconds to start from and 3 for each further plane, a level of 4 planes lasts 19.
    return startLevelDuration + incrementalLevelDuration * float(LevelNumPlanes() - 1);
}

float DodgeFlowTunnel::LevelTimeRemainingRatio() const {
    return std::max(0.f, 1 - float(Now().gameSeconds() - levelStartTime_) / LevelDuration());
}

bool DodgeFlowTunnel::InfiniteMode() const {
    // Covers the last seconds of the clock, in which planes keep coming and a level can't fail by
    // time. A duration of 0 turns it off, as does a missing clock.
    return infiniteModeDuration > 0 && timeController
        && timeController->remainingTime() <= infiniteModeDuration;
}

void DodgeFlowTunnel::StartCurrentLevel() {
    levelStartTime_ = Now().gameSeconds();
    levelNumPlanesCleared_ = 0;
    levelNumPlanesGenerated_ = 0;
    levelEnded_ = false;
    // The carrier is not put back between levels, so depths count from where it is now.
    levelNextPlaneDepth_ = CarrierDepth() + planeGap;
    Log(LogLevel::Line,
        fmt::format("Start level {}, duration = {:.1f}, # planes = {}", currentLevel_, LevelDuration(),
            LevelNumPlanes()));
    // Undoes the freeze from EndLevelAndScheduleNext.
    if (timeController && timeController->state == TimeState::Frozen)
        timeController->state = TimeState::Running;
    if (timeController && timeController->state == TimeState::Ended) // between the levels
        FinishGame();
}

// The gain follows from how many more planes there would have been time for.
void DodgeFlowTunnel::LevelCompleted() {
    CallAfter(warpEffectTiming * idleDuration, [this] { StartWarp(); });
    PlayEffect(levelCompletedSound);
    const float left = LevelTimeRemainingRatio();
    // The planes took 1 - left of the time, so the rest would do for left * planes / (1 - left)
    // more. With 5 planes and half the time left that is 5; a margin of 2 makes it 3 levels, if
    // maxLevelUp allows. With no time used the division would be by 0, so infinity stands in and
    // maxLevelUp decides.
    const float spare = left < 1 ? std::floor(left * float(LevelNumPlanes()) / (1 - left))
                                 : std::numeric_limits<float>::infinity();
    const float gain = std::min(float(maxLevelUp), std::max(1.f, spare - float(levelUpAccMargin)));
    Forget(EndLevelAndScheduleNext(currentLevel_ + int(gain), game_));
}

void DodgeFlowTunnel::LevelFailed() {
    ScreenEffects::Current().Flash(Look::red.WithAlpha(0.6f), failedEffectDuration * idleDuration);
    PlayEffect(levelFailedSound);
    Forget(EndLevelAndScheduleNext(std::max(0, currentLevel_ - 1), game_));
}

Task<void> DodgeFlowTunnel::EndLevelAndScheduleNext(int nextLevel, CancellationToken) {
    levelEnded_ = true;
    RemoveAllPlanes();
    // A clock that has ended keeps its state, by which StartCurrentLevel knows to finish the game.
    if (idleTimerFreeze && timeController && timeController->state == TimeState::Running)
        timeController->state = TimeState::Frozen;
    const double start = Now().gameSeconds();
    // Shares are measured from the common start, so the waits don't add up: with 2 seconds of
    // idleDuration, 0.3, 0.6 and 1 fall at 0.6, 1.2 and 2 seconds. The timings therefore have to
    // rise.
    const auto until = [&](float share) {
        return Delay(share * idleDuration - float(Now().gameSeconds() - start));
    };

    co_await until(levelChangeTiming);
    // Worked out before currentLevel_ changes. A lost or repeated level shows no text.
    if (const int gain = nextLevel - currentLevel_; gain > 0)
        Pop(Localized(gain == 1 ? "laser_level_up" : "laser_levels_up")
                .With("gain", std::to_string(gain))
                .Text(),
            levelUpPlace);
    currentLevel_ = nextLevel;
    levelProgressBar->LevelChanged(LevelNumPlanes());
    co_await until(colorChangeTiming);
    UpdateLevelStyle();
    co_await until(1);
    StartCurrentLevel();
}

// ---- Effects ---------------------------------------------------------------------------------------

void DodgeFlowTunnel::UpdateLevelStyle() const {
    // An empty list would make the remainder below a division by 0.
    if (levelStyles.empty())
        throw std::logic_error("The tunnel has no level styles");
    // The styles repeat: with 3 of them, level 4 has the style at index 1.
    const LaserDodgeLevelStyle& style = levelStyles[std::size_t(currentLevel_) % levelStyles.size()];
    levelProgressBar->SetColor(style.levelBarColor);
    for (const Ref<BeamTrack>& beam : frameBeams) {
        beam->track->SetColor(style.frameTrackColor);
        beam->beam->SetColor(style.frameBeamColor);
    }
    for (const Ref<LineRenderer>& line : shim)
        line->SetColor(style.shimColor);
    if (cloud)
        cloud->colors = style.cloudColor;
    if (stars)
        stars->colors = style.starTrackColor;
}

// The camera is pulled back, held there, and let go.
void DodgeFlowTunnel::StartWarp() {
    const float seconds = warpEffectDuration * idleDuration;
    PlayEffect(warpSound);
    ScreenEffects::Current().Shake(1.1f * seconds, 20, 1);
    SetTunnelEffectSpeed(warpEffectAcceleration);
    CallAfter(seconds, [this] { SetTunnelEffectSpeed(1); });

    if (!gameCore->camera)
        return;
    // Two equal and opposite moves along z bring the camera back to where it was. In a warp of 2
    // seconds with a transition of 0.25, it moves back from 0 to 0.5 and returns from 1.5 to 2.
    const float transition = seconds * warpEffectTransition;
    for (const auto& [way, delay] :
        {std::pair(-warpEffectTranslation, 0.f), std::pair(warpEffectTranslation, seconds - transition)})
        Animate(PartOf(LocalPositionOf(gameCore->camera->object()), 2), way,
            {.seconds = transition, .easing = Easing::InOutCubic, .delay = delay, .to = TweenTo::Change});
}

void DodgeFlowTunnel::SetTunnelEffectSpeed(float speed) const {
    for (const Ref<ParticleSystem>& particles : {cloud, stars})
        if (particles)
            particles->simulationSpeed = speed;
}

void DodgeFlowTunnel::Pop(const std::string& text, const glm::vec3& place) const {
    if (popText)
        popText.InstantiateAt(place, object()).text = text;
}

} // namespace LaserDodge
