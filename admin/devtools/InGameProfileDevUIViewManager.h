#pragma once

#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "foundation/startup/InGameProfileDevUI.h"

class InGameProfileDevUIView;

// Opens and closes the profiling overlay outside production: by P, or a tap with three fingers. An overlay
// that is left open comes at the next start, in place of the home screen.
//
// It has no view stack: that would be taken for the scene's own, and answer the back key in every game.
class InGameProfileDevUIViewManager : public InGameProfileDevUI {
public:
    Template<InGameProfileDevUIView> viewTemplate;
    Ref<InGameProfileDevUIView> view; // none while it is closed

    Task<void> OpenDevUI() override;
    Task<void> CloseDevUI();

protected:
    void OnFrame() override;

private:
    bool isClosing_ = false;
};
