#pragma once

#include "engine/scene/Component.h"

// A view that shows the developers how a game runs. They can have it opened in place of the home screen.
class InGameProfileDevUI : public Component {
public:
    virtual Task<void> OpenDevUI() = 0;
};
