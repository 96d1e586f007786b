#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

class SceneObject;

namespace VidirIror {

class QuantumRunnerManager;
struct VidirIrorPaddle;

// Has an object for each of the simulation's paddles, and keeps it in its place.
class PaddleViews : public Component {
public:
    Ref<QuantumRunnerManager> quantumRunnerManager; // set by the scene

protected:
    void OnCreated() override;

private:
    void Follow();
    SceneObject& AddView(const VidirIrorPaddle& paddle);

    std::vector<Ref<SceneObject>> views_;
};

} // namespace VidirIror
