#pragma once

#include "gameframework/demo/DemoPlayerBase.h"

namespace WhackAMole {

class MoleCharacter;

// Holds the hands up, and brings one down on the mole of the own side that will leave first. Spiky ones are
// left alone, but a sloppy player takes some of them for others.
class MoleDemoPlayer : public DemoPlayerBase {
protected:
    void GetReady() override;
    void Play() override;

private:
    Ref<MoleCharacter> NextMole();
    bool LooksHarmless(const MoleCharacter& mole);

    bool isWindingUp_ = true;
    std::map<const MoleCharacter*, bool> isMistaken_; // for each spiky one
};

} // namespace WhackAMole
