#pragma once

#include "engine/render/Drawing.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "games/jump/bunnyhop/levels/BunnyHopTheme.h"

namespace BunnyHop {

// Sky, clouds and hills behind a level. It fills what the camera sees; the farther a layer is, the more
// slowly it sinks as the camera climbs.
class LevelBackground : public Renderer {
public:
    LevelBackground();

    ThemeColors colors;

    void Draw(Drawing& drawing) override;
};

// The same behind a screen, in two layers that can be moved apart.
class SceneryImage : public Graphic {
public:
    enum class Layer { Sky, Hills };

    SceneryImage() { takesInput = false; }

    ThemeColors colors;
    Layer layer = Layer::Sky;

    void Draw(Drawing& drawing, const glm::mat4& transform) override;
};

} // namespace BunnyHop
