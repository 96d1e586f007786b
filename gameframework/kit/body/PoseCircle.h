#pragma once

#include "engine/core/Rect.h"
#include "engine/scene/SceneObject.h"

class CircleCollider;

// A circle around a node, as large as its collider.
class PoseCircle : public Component {
public:
    Ref<SceneObject> poseNode;

    glm::vec3 Center() const { return center_; }
    float Radius() const { return radius_; }
    bool IsValid() const { return isValid_; }
    Rect ToBounds() const; // all zero while there is no circle

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Ref<CircleCollider> circleCollider2D_;
    glm::vec3 center_ {0};
    float radius_ = 0.2f;
    bool isValid_ = false;
};
