#pragma once

#include "engine/scene/Component.h"

// The way from the splash into the application.
class InitialScene : public Component {
public:
    static void LoadHomeUIScene();

protected:
    void OnFrame() override;
};
