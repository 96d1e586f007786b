#pragma once

#include "engine/scene/SceneObject.h"
#include "games/party/art/SketchRenderer.h"

namespace Bomblin::CopyCat {

// The camera that is about to flash, in a ring that runs out.
class CameraBehaviour : public Component {
public:
    static constexpr int countdownSeconds = 3;

    Ref<SketchRenderer> spriteRenderer; // set by the scene

    void ShowAndPlayCountdown();
    void Hide();

protected:
    void OnFrame() override;

private:
    double startTime_ = 0; // in game seconds
};

} // namespace Bomblin::CopyCat
