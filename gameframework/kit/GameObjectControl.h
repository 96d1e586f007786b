#pragma once // not used by the application yet

#include "engine/scene/Template.h"

class Button;
class Toggle;

// For the developers: a panel with a switch for each of some objects.
class GameObjectControl : public Component {
public:
    // Set by the scene
    Template<Toggle> toggleTemplate; // with a label
    Ref<Button> openButton;
    Ref<Button> closeButton;
    Ref<SceneObject> panel;                // on or below it is a layout for the switches
    std::vector<Ref<SceneObject>> targets; // some may be missing

    void SetPanelHidden(bool hidden);
    void RefreshToggles();

protected:
    void OnStart() override;

private:
    Ref<Toggle> AddToggleFor(const Ref<SceneObject>& target, SceneObject& layout);

    std::vector<Ref<Toggle>> toggles_; // one for each target; empty where that is missing
};
