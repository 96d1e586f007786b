#pragma once

#include "engine/scene/Component.h"

#include <string>

// Makes the button on the same object turn over a flag of the GameDataStore, and say "(on)" or "(off)".
class ToggleGameDataStoreFlagButton : public Component {
public:
    std::string fieldName; // set by the scene

    void ToggleFlag();
    void UpdateText();
    static std::string GetTextWithState(const std::string& text, bool state);

protected:
    void OnStart() override;
};
