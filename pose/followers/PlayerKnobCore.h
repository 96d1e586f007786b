#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/glm.hpp>

class Collider;
class CvDetectionManager;
class ParticleSystem;
class PoseDetection;
class UIRectangle;

// A round piece that a player wears, such as a glowing hand. It is off while its part of the body isn't seen.
class PlayerKnobCore : public Component {
public:
    // Set by the scene, or by the game right after it has made the piece
    Ref<CvDetectionManager> cvDetectionManager;
    Ref<UIRectangle> videoFrameRect;   // where the camera's picture is seen
    float radiusInInches = 3.75f;      // on the player's body
    float radiusInWorld = 0;           // takes its place if it is set
    float turnOffTimeThreshold = 0.2f; // seconds

    // Instead of the whole object, only its collider and particles go off, and those that fly fly on.
    bool stopEmissionWhenTurningOff = false;
    Ref<Collider> collider;
    Ref<ParticleSystem> particleSystem; // may be missing

    void SetVisible(bool visible) { visible_ = visible; }
    bool isOn() const { return isOn_; }

protected:
    // False if the piece has no place in this detection.
    virtual bool UpdateKnob(const PoseDetection& detection) = 0;

    glm::vec3 WorldPlaceOf(glm::vec2 point, const PoseDetection& detection) const; // in the plane of the game
    void UpdateScale(glm::vec2 point, double pixelsPerInch, const PoseDetection& detection);

    void TurnOn();
    void TurnOff();

    void OnStart() override;

private:
    void HandlePoseDetection(const PoseDetection& detection);
    void Switch(bool isOn);

    bool visible_ = true;
    bool isOn_ = false;
    double lastValidTime_ = 0; // of the physics
};
