#pragma once

#include "engine/scene/Template.h"
#include "games/drills/kit/DrillRule.h"
#include "games/drills/laserdodge/LaserDodgeLevelStyle.h"
#include "games/drills/laserdodge/PlaneGeometry.h"

#include <deque>

class LineRenderer;
class MeshRenderer;
class ParticleSystem;
class PopText;
class Pose;
class PoseDetection;
class ScoreController;

namespace LaserDodge {

class BeamTrack;
class LaserDodgeLevelProgressBar;

struct TunnelSettings {
    // Planes. Depths are in world units, angles in turns, times in seconds.
    float planeGap = 0.5f;
    float visiblePlanes = 2.5f;
    float planeSpeed = 1.5f;
    float earlyHitMargin = 0.1f;         // the share of a gap within which a plane counts as arrived
    float planeOpacity = 0.75f;          // then
    float planeFade = 0.95f;             // the share of that which it lacks one gap before
    float planeDestroyTime = 5;          // after it was passed, for its sparks
    float planeAngleExclusivity = 0.25f; // from one to the next
    float planeAngleAxisAffinity = 1;
    glm::vec2 pivotRectSize {0.4f, 0.6f}; // each plane goes through one of its corners
    float pivotRectAlign = 0.26f;

    // Levels
    int gameDuration = 60;
    int infiniteModeDuration = 5; // the last seconds are one level without end
    int initialNumPlanes = 1;     // and one more for each level
    float startLevelDuration = 5;
    float incrementalLevelDuration = 0.5f;
    int levelUpAccMargin = 1; // of the further planes that there would have been time for
    int maxLevelUp = 3;
    float endingDelay = 1;

    // Between levels. Timings and durations are shares of the first.
    float idleDuration = 1.5f;
    bool idleTimerFreeze = true;
    float levelChangeTiming = 0.15f;
    float colorChangeTiming = 0.5f;
    float warpEffectTiming = 0.15f;
    float warpEffectDuration = 0.7f;
    float failedEffectDuration = 0.5f;
    float warpEffectTransition = 0.25f; // the share of the warp in which the camera moves back, and forth
    float warpEffectTranslation = 0.2f;
    float warpEffectAcceleration = 10; // of the particles
};

// Planes come through a tunnel, and each blocks one side of the picture. A plane waits at the player until
// the whole body is on its other side. Who passes all of a level in time goes up, the more the quicker.
//
// It plays from when its object is activated. That stands at the origin, so that its planes and the camera's
// picture have the same coordinates.
class DodgeFlowTunnel : public DrillRule, public TunnelSettings {
public:
    // Set by the scene
    Template<MeshRenderer> planeTemplate; // with a ParticleSystem below it
    Ref<LaserDodgeLevelProgressBar> levelProgressBar;
    std::vector<Ref<BeamTrack>> frameBeams;        // show the time of the level
    std::vector<LaserDodgeLevelStyle> levelStyles; // by turns

    // All of these may be missing.
    Ref<ScoreController> scoreController;
    Ref<TimeController> timeController;
    Template<PopText> popText;
    Ref<SceneObject> laserBeam; // along the x axis; lies on the line of the plane that has arrived
    std::vector<Ref<LineRenderer>> shim;
    Ref<ParticleSystem> cloud;
    Ref<ParticleSystem> stars;
    std::shared_ptr<AudioClip> music;
    std::shared_ptr<AudioClip> hitSound;
    std::shared_ptr<AudioClip> levelCompletedSound;
    std::shared_ptr<AudioClip> levelFailedSound;
    std::shared_ptr<AudioClip> warpSound;
    std::shared_ptr<AudioClip> endingSound;

    int currentLevel() const { return currentLevel_; }
    static int CalcScore(int level, int cleared) { return cleared + level * (level + 1) / 2; }

protected:
    void OnCreated() override;
    void OnEnabled() override { StartCurrentLevel(); }
    void OnStart() override;
    void OnFrame() override;
    void StartGame() override;
    void EndGame() override;

private:
    struct Plane {
        Ref<MeshRenderer> mesh;
        PlaneLine line;
        bool hittable = false;
    };

    // Planes
    Rect Frame() const { return Rect::FromCenter({0, PictureSize().y / 2}, PictureSize()); }
    float CarrierDepth() const { return -carrier_->transform().localPosition().z; }
    float DistanceFromHit(const Plane& plane) const;
    void GeneratePlanes();
    void AddPlane();
    void MoveCarrierToNextPlane();
    void UpdatePlanes();
    void EnableLaserBeam(const Plane& plane) const;
    void HideLaserBeam() const;
    void HandlePoseResult(const PoseDetection& detection);
    bool HitTest(const Plane& plane, const Pose& pose, glm::vec2 frameSize) const; // true if it blocks a node
    bool HasPlaneArrived() const { return !planes_.empty() && planes_.front().hittable; }
    void ClearNextPlane();
    void RemoveAllPlanes();

    // Levels
    int LevelNumPlanes() const { return initialNumPlanes + currentLevel_; }
    float LevelDuration() const; // in seconds
    float LevelTimeRemainingRatio() const;
    bool InfiniteMode() const;
    void StartCurrentLevel();
    void LevelCompleted();
    void LevelFailed();
    Task<void> EndLevelAndScheduleNext(int nextLevel, CancellationToken game);
    void TimeDidUpdate(int time);
    void FinishGame();

    // Effects
    void UpdateLevelStyle() const;
    void StartWarp();
    void SetTunnelEffectSpeed(float speed) const;
    void Pop(const std::string& text, const glm::vec3& place) const;

    Ref<SceneObject> carrier_; // holds the planes, and moves towards the camera
    std::deque<Plane> planes_; // the next one to arrive first
    PlaneAngles angles_;
    int currentLevel_ = 0;
    int levelNumPlanesGenerated_ = 0;
    int levelNumPlanesCleared_ = 0;
    double levelStartTime_ = 0; // in game seconds
    float levelNextPlaneDepth_ = 0;
    bool levelEnded_ = false;
    Lifetime game_;
};

} // namespace LaserDodge
