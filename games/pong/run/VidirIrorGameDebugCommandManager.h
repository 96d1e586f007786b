#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

namespace VidirIror {

class QuantumRunnerManager;

// For makers: the keys 1 and 2 give a player a point; 8, 9 and 0 give the first one 100, 10 and 1 to the
// score.
class VidirIrorGameDebugCommandManager : public Component {
public:
    Ref<QuantumRunnerManager> quantumRunnerManager;

protected:
    void OnFrame() override;
};

} // namespace VidirIror
