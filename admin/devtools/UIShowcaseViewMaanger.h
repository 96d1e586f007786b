#pragma once

#include "admin/devtools/UIShowcaseView.h"
#include "foundation/ui/ViewManager.h"

class UIShowcaseViewMaanger : public ViewManager {
public:
    Ref<UIShowcaseView> uiShowcaseVeiw; // stands in the scene

protected:
    void OnStart() override { viewStack.push_back(uiShowcaseVeiw); }
};
