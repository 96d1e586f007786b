#pragma once

#include "engine/scene/Component.h"

// Fades an object with all below it, and may switch its input off.
class GroupOpacity : public Component {
public:
    float alpha = 1;
    bool isInteractable = true; // else the buttons below count as disabled
    bool blocksInput = true;    // else the pointer goes through to what is behind, also while it is visible
};
