#pragma once

#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/notes/TouchBar.h"
#include "games/rhythm/scenes/Stage.h"

#include <vector>

namespace Rhythm {

// Seven rings over the camera's picture, and a dot on each hand.
struct CatchField {
    std::vector<Ref<TouchBar>> rings; // in the order of Rings::all
    Ref<SceneObject> backdrop;        // the sheet with the picture, below the rings
};
CatchField AddCatchField(Stage& stage);

} // namespace Rhythm
