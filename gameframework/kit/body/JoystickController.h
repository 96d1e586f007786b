#pragma once

#include "engine/core/Rect.h"
#include "engine/motion/Easing.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <optional>

class PoseFollowerNode;

// Makes a joystick of a part of the player's body: where it is in the picture becomes a value that games
// steer by. It follows the body smoothly, and stands still while that isn't seen.
class JoystickController : public Component {
public:
    enum class UpdateMode { Frame, LateFrame, PhysicsStep };

    // Set by the scene
    Ref<PoseFollowerNode> node;
    Ref<PoseFollowerNode> relativeNode; // if there is one, the place is counted from it
    bool scaleWithPoseSize = false;     // else someone far away has to move more
    UpdateMode updateMode = UpdateMode::Frame;
    std::optional<EasingFunction> easing = Easing::OutCubic; // none follows at once
    float sensitivity = 1;
    glm::vec2 outputMultiplier {1};
    glm::vec2 outputOffset {0};
    std::optional<Rect> outputLimits;
    bool updateSelfPosition = true; // our object moves by the same value

    glm::vec2 joystickValue {0};

protected:
    void OnFrame() override;
    void OnLateFrame() override;
    void OnPhysicsStep() override;

private:
    void Update(float seconds);
    glm::vec2 NodePosition() const;
    void MoveSelf();

    glm::vec2 lastNormalizedPosition_ {0};
};
