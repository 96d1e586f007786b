/*
 * Turns the place of a node into joystickValue. One of the three hooks does the update, as
 * updateMode says, with the seconds that fit it; the place is smoothed first, then scaled, shifted
 * and limited, and at last may move our own object.
 */
#include "gameframework/kit/body/JoystickController.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/body/PoseFollowerNode.h"

void JoystickController::OnFrame() {
    if (updateMode == UpdateMode::Frame)
        Update(Now().frameSeconds());
}

void JoystickController::OnLateFrame() {
    if (updateMode == UpdateMode::LateFrame)
        Update(Now().frameSeconds());
}

void JoystickController::OnPhysicsStep() {
    if (updateMode == UpdateMode::PhysicsStep)
        Update(Time::physicsStepSeconds);
}

void JoystickController::Update(float seconds) {
    constexpr float framesPerSecond = 60; // for which the sensitivity is meant
    // While the node is hidden, the value stays as it was.
    if (!node->object().IsActiveInScene())
        return;
    const glm::vec2 goal = NodePosition();
    const float distance = glm::distance(goal, lastNormalizedPosition_);
    // At a distance of 0.5, 1/60 s and a sensitivity of 1 give 0.5 * 1/60 * 60 = 0.5. The limit of
    // 1 keeps it from overshooting the goal.
    const float way = std::min(1.0f, distance * seconds * sensitivity * framesPerSecond);
    lastNormalizedPosition_ = easing ? glm::mix(lastNormalizedPosition_, goal, (*easing)(way)) : goal;

    joystickValue = lastNormalizedPosition_ * outputMultiplier + outputOffset;
    if (outputLimits)
        joystickValue = glm::clamp(joystickValue, outputLimits->min, outputLimits->max);
    if (updateSelfPosition)
        MoveSelf();
}

glm::vec2 JoystickController::NodePosition() const {
    const glm::vec2 start = relativeNode ? relativeNode->normalizedPosition : glm::vec2(0);
    return (node->normalizedPosition - start) * (scaleWithPoseSize ? node->poseScale : 1);
}

void JoystickController::MoveSelf() {
    // What lies in a user interface is placed by its anchor; everything else keeps its depth.
    if (const Ref<UIRectangle> rectangle = object().Find<UIRectangle>())
        rectangle->SetAnchoredPosition(joystickValue);
    else
        transform().SetLocalPosition({joystickValue, transform().localPosition().z});
}
