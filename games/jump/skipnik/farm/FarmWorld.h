#pragma once

#include "engine/async/Event.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <memory>
#include <optional>

namespace JumpRope {

class JumpRopeCharacter;

// The meadow of the farm, which is dragged within its own plane. Let go, it glides on, and springs back if it
// is too far out. Offsets are plane coordinates: to its right, and forward.
class FarmWorld : public Component {
public:
    // Set by the scene
    Ref<Camera> farmCamera;
    float farmRadius = 20;     // the largest offset at which it rests
    glm::vec3 anchorPoint {0}; // where it is at an offset of 0

    Event<Ref<JumpRopeCharacter>> characterTapped;

    glm::vec2 worldOffset() const { return offset_; }
    void SetWorldOffset(glm::vec2 offset);
    void GlideTo(glm::vec2 offset); // which is its offset from now on, although it is still on its way
    void SetPlanePosition(glm::vec2 offset); // only shows it there

    glm::vec2 GetOffsetFromWorldPosition(const glm::vec3& point) const;
    // The offset within the radius that brings something on the meadow nearest to the anchor.
    glm::vec2 OffsetThatCenters(const glm::vec3& point) const;
    std::optional<glm::vec2> ScreenPositionToPlanePosition(
        glm::vec2 screenPoint) const; // none beside the plane

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    glm::vec2 InPlane(const glm::vec3& way) const;
    void BeginTouch(glm::vec2 screenPoint);
    void Drag(glm::vec2 screenPoint);
    void EndTouch(glm::vec2 screenPoint);
    void GlideAndBounce();

    glm::vec3 origin_ {0};
    glm::vec3 worldRight_ {1, 0, 0};
    glm::vec3 worldUp_ {0, 1, 0};
    glm::vec3 worldForward_ {0, 0, 1};
    glm::vec2 anchorPosition_ {0};
    glm::vec2 offset_ {0};
    glm::vec2 shownOffset_ {0}; // another one while it is dragged, or glides to its own
    glm::vec2 draggingOffset_ {0};
    glm::vec2 offsetVelocity_ {0};
    glm::vec2 beganPosition_ {0};
    std::optional<glm::vec2> beganPlanePosition_; // while a touch is the meadow's
    bool isDragging_ = false;
    std::shared_ptr<Tween> glide_;
};

} // namespace JumpRope
