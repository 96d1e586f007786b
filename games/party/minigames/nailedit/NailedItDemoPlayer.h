#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/minigames/nailedit/NailBehaviour.h"

namespace Bomblin::NailedIt {

// Works on one nail for a few seconds, with one hand or with both, then chooses anew.
class NailedItDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    void Choose();

    Ref<NailBehaviour> nail_;
    float swing_ = 0; // how high above the nail, in the picture
    bool usesBothHands_ = false;
    bool isStriking_ = false;
    double nextChoice_ = 0; // in game seconds
    double nextTurn_ = 0;   // of the hammer, up or down
};

} // namespace Bomblin::NailedIt
