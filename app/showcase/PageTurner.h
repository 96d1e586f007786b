#pragma once

#include "engine/scene/Component.h"

// Page down and page up go through all scenes of the showcase.
class PageTurner : public Component {
protected:
    void OnFrame() override;
};
