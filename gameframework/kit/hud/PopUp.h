#pragma once

#include "engine/scene/SceneObject.h"

#include <limits>

// Something short that floats up from where it happened, and is gone. Whoever makes one sets its fields right
// after that.
class PopUp : public Component {
public:
    // Set by the scene
    bool fades = false; // as soon as it can have been read, so that it covers nothing for long
    float highest = std::numeric_limits<float>::infinity(); // to where its middle may rise

protected:
    void OnStart() override;
    virtual void Show() = 0;

private:
    void FadeOut();
};
