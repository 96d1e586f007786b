#pragma once

#include "engine/scene/SceneObject.h"

// Something short that floats up from where it happened, and is gone. Whoever makes one sets its fields right
// after that.
class PopUp : public Component {
protected:
    void OnStart() override;
    virtual void Show() = 0;
};
