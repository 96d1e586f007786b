#pragma once

#include "engine/scene/Component.h"

// On a button that starts a game. Keyboard and remote start it at once, without a press of the button.
class PlayButton : public Component {
public:
    virtual void PlayButtonDidClicked() = 0;
};
