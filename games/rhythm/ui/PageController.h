#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"

namespace Rhythm {

// The base of the game's pages. They tell of presses by events; a coordinator decides what follows.
class PageController : public Component {
public:
    Ref<SceneObject> pageRoot; // set by the scene

    SceneObject& GetPageRoot() const { return *pageRoot; }
    void GoActive() { pageRoot->SetActive(true); }
    void GoInactive() { pageRoot->SetActive(false); }
};

} // namespace Rhythm
