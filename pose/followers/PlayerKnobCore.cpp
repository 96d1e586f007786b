/*
 * Switches a worn piece on and off by whether a subclass can place it in the latest detection, and
 * gives subclasses the means to place and size it. UpdateKnob moves the piece and reports success;
 * the handler then turns it on at once, but off only after a delay.
 */
#include "pose/followers/PlayerKnobCore.h"

#include "engine/core/Log.h"
#include "engine/core/PhysicsTime.h"
#include "engine/physics/Collider.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/followers/DetectorGameWorldUtils.h"

void PlayerKnobCore::OnStart() {
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
    TurnOff();
}

void PlayerKnobCore::HandlePoseDetection(const PoseDetection& detection) {
    // UpdateKnob comes first in the condition, so a piece made invisible still follows the body.
    // It goes off by the same delay as one that isn't seen.
    if (UpdateKnob(detection) && visible_) {
        if (!isOn_)
            TurnOn();
        lastValidTime_ = Now().physicsSeconds();
    } else if (isOn_ && HasPhysicsRunFor(turnOffTimeThreshold, lastValidTime_)) {
        TurnOff();
    }
}

void PlayerKnobCore::TurnOn() { Switch(true); }
void PlayerKnobCore::TurnOff() { Switch(false); }

void PlayerKnobCore::Switch(bool isOn) {
    isOn_ = isOn;
    // Without particles to stop, the whole object is switched even if stopEmissionWhenTurningOff
    // is set.
    if (!stopEmissionWhenTurningOff || !particleSystem)
        return object().SetActive(isOn);
    if (isOn)
        particleSystem->Play();
    else
        particleSystem->Stop();
    collider->SetEnabled(isOn);
}

glm::vec3 PlayerKnobCore::WorldPlaceOf(glm::vec2 point, const PoseDetection& detection) const {
    const glm::vec3 position =
        DetectorGameWorldUtils::VideoFrameSpaceToWorldSpace(*videoFrameRect, point, detection.frameSize);
    return {position.x, position.y, 0};
}

void PlayerKnobCore::UpdateScale(glm::vec2 point, double pixelsPerInch, const PoseDetection& detection) {
    float radius = radiusInWorld;
    if (radiusInWorld > 0 && radiusInInches > 0)
        Log(LogLevel::Warning, "The player knob has both radiusInWorld and radiusInInches defined.");
    // The radius in inches is measured in the picture and carried into the world: 3.75 inches at 8
    // pixels per inch put the edge 30 pixels to the right, and the distance between both world
    // places is the radius. The scale is the diameter, hence twice that.
    if (radiusInWorld <= 0) {
        const glm::vec2 edge = point + glm::vec2(pixelsPerInch * radiusInInches, 0);
        radius = glm::distance(WorldPlaceOf(point, detection), WorldPlaceOf(edge, detection));
    }
    transform().SetLocalScale({2 * radius, 2 * radius, 1});
}
