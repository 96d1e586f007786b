#pragma once

#include "foundation/ui/ViewManager.h"

class GameSetupView;

// A set-up view that comes with something else to be seen.
class GameSetupViewContainer : public ViewManager {
public:
    // Set by the scene
    Ref<GameSetupView> gameSetupView;
    Ref<SceneObject> gameSetupViewUI; // has a canvas

    bool isActive() const;
    int canvasSortingOrder() const;
    void SetCanvasSortingOrder(int order);

    using ViewManager::CloseView;
    using ViewManager::OpenView;
    Task<void> OpenView();
    Task<void> CloseView();
};
