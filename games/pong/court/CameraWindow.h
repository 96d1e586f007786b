#pragma once

#include "engine/render/Renderer.h"
#include "engine/scene/Ref.h"

class ARGameCore;

namespace VidirIror {

// A small picture of the player, who can so see that the camera still does.
class CameraWindow : public Renderer {
public:
    Ref<ARGameCore> arGameCore; // set by the scene

    void Draw(Drawing& drawing) override;
};

} // namespace VidirIror
