#pragma once // not used by the application yet

#include "engine/scene/Component.h"

#include <string>

// Puts another scene in place of the present one. For a scene to bind to a button.
class LoadSceneButton : public Component {
public:
    // Set by the scene
    std::string sceneName;
    bool isAddressable = false;

    void LoadScene() const;
};
