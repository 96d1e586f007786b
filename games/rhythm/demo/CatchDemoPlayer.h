#pragma once

#include "gameframework/demo/DemoPlayerBase.h"

#include <map>

namespace Rhythm {

// Stands near enough to reach all rings, and has each hand wait in the ring of its next note.
class CatchDemoPlayer : public DemoPlayerBase {
public:
    static constexpr float stepsNearer = 1.35f; // metres

protected:
    void GetReady() override;
    void Play() override;

private:
    std::map<float, bool> isOverlooked_; // by the notes' times
};

} // namespace Rhythm
