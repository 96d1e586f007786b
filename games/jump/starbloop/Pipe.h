#pragma once

#include "engine/scene/SceneObject.h"

namespace FlappyJump {

class Piece;

// One pylon of a gate, in four pieces below one object.
class Pipe {
public:
    // `height` is the way from its edge of the picture to the gap.
    Pipe(SceneObject& parent, float height, float x, bool isBottom);

    bool IsBottom() const { return isBottom_; }
    float GetXPosition() const { return root_->transform().position().x; }
    float GapEdge() const { return gapEdge_; } // the height at which it ends

    void Move(float speed); // to the left, for one frame
    void DestroySelf() { root_->Destroy(); }

private:
    Ref<SceneObject> root_;
    bool isBottom_;
    float gapEdge_;
};

constexpr float viewHeight = 2;
constexpr float playingGroundHeight = 0.06933333f;

} // namespace FlappyJump
