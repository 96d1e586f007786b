#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Button.h"
#include "games/rhythm/dev/DebugController.h"
#include "pose/common/ConfigurableBool.h"

#include <memory>

namespace Rhythm {

// A strip of buttons for what the developers' keys do.
class DebugUIController : public Component {
public:
    // Set by the scene
    std::shared_ptr<ConfigurableBool> showDebugButtons; // outlives it
    Ref<SceneObject> layoutGroup;
    Ref<Button> settingsButton, playButton, resetButton, backButton;
    Ref<DebugController> debugController;

    void ToggleButtons() { showDebugButtons->value = !showDebugButtons->value; }

protected:
    void OnStart() override;
    void OnFrame() override { layoutGroup->SetActive(showDebugButtons->value); }
};

} // namespace Rhythm
