#pragma once

#include "foundation/ui/View.h"

class Button;

// For trying out dialogs, and a tile that grows into a whole screen.
class UIShowcaseView : public View {
public:
    Ref<Button> heroActivityTile; // set by the scene

    void OnTapOpenAlertDialog() { Forget(OpenAlertDialog()); }
    void OnTapOpenInputPromptDialog() { Forget(OpenInputPromptDialog()); }

    bool OnBackPressed() override { return false; }

protected:
    void OnStart() override;

private:
    void GrowHeroTile();
    Task<void> OpenAlertDialog();
    Task<void> OpenInputPromptDialog();
};

// That view, and the other debug widgets on it.
void BuildDebugWidgetsScene(SceneObject& scene);
