#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Canvas;
class DebugSettings;
class LineLayout;

// The debug menu of the test scenes. Each of its buttons changes a setting and loads the scene again, whose
// components then take it over.
class UIController : public Component {
public:
    Ref<LineLayout> menuLayoutGroup; // set by the scene, still empty

    void ToggleSettings(); // shows and hides the menu

    static void ReloadCurrentScene();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void AddSetting(const std::string& label, void (*change)(DebugSettings&));
};

// In the upper right corner: a button that opens the menu.
UIController& AddDebugMenu(Canvas& screen);
