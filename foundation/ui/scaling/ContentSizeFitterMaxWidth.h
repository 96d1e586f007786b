#pragma once // not used by the application yet

#include "engine/scene/Component.h"

// Lets the ContentSizeFitter on the same object make it as wide as its content, but not wider than this.
class ContentSizeFitterMaxWidth : public Component {
public:
    float maxWidth = 0; // set by the scene

protected:
    void OnLateFrame() override;
};
