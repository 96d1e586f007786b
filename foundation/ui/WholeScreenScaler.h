#pragma once

#include "engine/scene/Component.h"

// Lets a view count on 1920 x 1080 units at least, or 1080 x 1920 on an upright screen. What the screen has
// beyond that shape is added.
class WholeScreenScaler : public Component {
protected:
    void OnCreated() override { Fit(); }
    void OnFrame() override { Fit(); }

private:
    void Fit();
};
