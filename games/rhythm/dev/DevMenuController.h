#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Button.h"
#include "games/rhythm/app/SceneTransitionController.h"
#include "games/rhythm/app/ZUConfig.h"
#include "games/rhythm/ui/BusyFlag.h"

#include <vector>

namespace Rhythm {

// The developer menu: three panels, of which one is shown, and the way back.
class DevMenuController : public Component {
public:
    struct Panel {
        Ref<Button> button;
        Ref<SceneObject> content;
    };

    // Set by the scene
    ZUConfigPtr zuConfig;
    Ref<Button> closeButton;
    std::vector<Panel> allPanels; // audio, data, music
    Ref<SceneTransitionController> sceneTransitionController;

    void HideAll();

protected:
    void OnCreated() override;

private:
    Task<void> Close();

    BusyFlag closing_;
};

} // namespace Rhythm
