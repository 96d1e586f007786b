#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/minigames/icebreaker/IceBlock.h"

namespace Bomblin::IceBreaker {

// Drums on the highest block of its pile, with one hand after the other.
class IceBreakerDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    Ref<IceBlock> HighestBlock() const;

    Side striking_ = Side::Left;
    double nextSwing_ = 0; // in game seconds
};

} // namespace Bomblin::IceBreaker
