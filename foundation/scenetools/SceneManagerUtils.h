#pragma once // not used by the application yet

#include "engine/scene/Scenes.h"

namespace SceneManagerUtils {

// Beside the scenes that are there.
Task<Ref<SceneObject>> LoadSceneAsyncWithLowerPriority(const std::string& sceneName);

} // namespace SceneManagerUtils
