#pragma once

#include "gameframework/demo/DemoPlayerBase.h"

namespace WhackAMole {

class MoleCharacter;

// Holds the hands up, and brings one down on the nearest mole of the own side that is not spiky.
class MoleDemoPlayer : public DemoPlayerBase {
protected:
    void GetReady() override;
    void Play() override;

private:
    Ref<MoleCharacter> NextMole();

    bool isWindingUp_ = true;
};

} // namespace WhackAMole
