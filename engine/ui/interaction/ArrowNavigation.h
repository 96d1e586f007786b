#pragma once

#include "engine/scene/Component.h"

// Moves the selection with the arrow keys to whatever lies in that direction, for screens that give their
// elements no order of their own.
class ArrowNavigation : public Component {
protected:
    void OnFrame() override;
};
