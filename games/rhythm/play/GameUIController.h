#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"

namespace Rhythm {

// Fades in what is shown during a song. A tutorial shows none of it.
class GameUIController : public Component {
public:
    Ref<SceneObject> gameUIRoot; // set by the scene, with a GroupOpacity

    void OnGameStart(bool isTutorial);
    Task<void> PresentUI();
    GroupOpacity& RootCanvasGroup() const;
};

} // namespace Rhythm
