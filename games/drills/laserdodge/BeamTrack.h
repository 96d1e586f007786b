#pragma once

#include "engine/render/components/LineRenderer.h"

namespace LaserDodge {

// A line along the x axis of its object, which runs out on a track.
class BeamTrack : public Component {
public:
    Ref<LineRenderer> track;
    Ref<LineRenderer> beam; // with as many points

    void SetLength(float value) const { beam->points.back() = track->points.back() * value; } // from 0 to 1
};

} // namespace LaserDodge
