#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "gameframework/kit/MovingAverage.h"

class ARGameCore;
class PoseDetection;

namespace Tarn::HoleInAWall {

class Wall;

// Makes the wall as large as the player looks, and lets both stand on the same floor.
class WallFitter : public Component {
public:
    Ref<ARGameCore> gameCore;
    Ref<Wall> wall;

    void Fit() const;

protected:
    void OnStart() override;

private:
    void Measure(const PoseDetection& detection);

    MovingAverage floor_ {32}; // where the lower ankle is, in the world
};

} // namespace Tarn::HoleInAWall
