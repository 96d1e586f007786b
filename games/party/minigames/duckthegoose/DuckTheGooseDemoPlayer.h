#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/minigames/duckthegoose/RaccoonBehaviour.h"

namespace Bomblin::DedoVuva {

// Sees the wind-up, drops until the junk has passed, and comes up again. Now and then it is caught napping.
class DuckTheGooseDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    Ref<RaccoonBehaviour> noticed_;
    double duckTime_ = 0; // in game seconds
    double standUpTime_ = 0;
};

} // namespace Bomblin::DedoVuva
