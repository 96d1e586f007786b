#pragma once

#include "engine/render/components/SpriteRenderer.h"

#include <string>

namespace BunnyHop {

// A figure of the icon set with an ink edge, centred on its object.
SpriteRenderer& AddSticker(SceneObject& object, const std::string& figure, float size);

} // namespace BunnyHop
