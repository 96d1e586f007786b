#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"

namespace FlappyJump {

class LevelController;

// Jumps when its flyer would otherwise sink below the middle of the next gate.
class StarbloopDemoPlayer : public DemoPlayerBase {
public:
    Ref<LevelController> level; // set by the scene

protected:
    void GetReady() override;
    void Play() override;

private:
    float NextGapHeight(float flyerX) const;

    float timingError_ = 0; // of the next jump
};

} // namespace FlappyJump
