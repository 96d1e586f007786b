#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

namespace FlappyJump {

class Piece;

// The ground and the clouds of a match.
class Scenery : public Component {
public:
    void
    Build(); // the ground is high enough for the flyers to wait on, and a cloud is just above the picture

    float groundOriginalHeight() const { return groundOriginalHeight_; }
    const std::vector<Ref<Piece>>& groundList() const { return groundList_; }

    void Lower(float seconds); // to where they are in flight
    void Scroll(float speed);  // to the left, for one frame

private:
    void ScrollGround(float way);
    void ScrollClouds(float way);
    Piece& AddCloud();

    float groundOriginalHeight_ = 0;
    float cloudSpawnTimer_ = 0;
    std::vector<Ref<Piece>> groundList_;
    std::vector<Ref<Piece>> cloudList_;
};

} // namespace FlappyJump
