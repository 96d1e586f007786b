#pragma once

#include "engine/render/components/LineRenderer.h"

namespace LaserDodge {

// A line along the x axis of its object, which runs out on a track.
class BeamTrack : public Component {
public:
    Ref<LineRenderer> track;
    Ref<LineRenderer> beam; // as long, on an object of its own

    void SetLength(float value) const { // from 0 to 1
        glm::vec3 scale = beam->transform().localScale();
        scale.x = value;
        beam->transform().SetLocalScale(scale);
    }
};

} // namespace LaserDodge
