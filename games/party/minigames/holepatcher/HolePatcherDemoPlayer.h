#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/minigames/holepatcher/GlassCrackTarget.h"

#include <map>

namespace Bomblin::DerivoduVevuv {

// Each hand looks after the cracks on its side: it stays on one until that is patched, or until it only drips
// while another one pours.
class HolePatcherDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    std::map<Side, Ref<GlassCrackTarget>> held_;
};

} // namespace Bomblin::DerivoduVevuv
