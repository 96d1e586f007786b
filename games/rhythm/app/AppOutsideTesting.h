#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

#include <functional>

namespace Rhythm {

// Measures how long the menu scene takes to open, from a test scene with three buttons.
class AppOutsideTesting : public Component {
public:
    // Set by the scene
    Ref<Button> startSyncButton;
    Ref<Button> loadAsyncButton;
    Ref<Button> startAsyncButton;
    Ref<Label> loadingProgressText;
    std::function<void()> preload; // reads what the menu needs

    static void LogLoadingTimeIfAvailable(double loadedTime); // in real seconds

protected:
    void OnCreated() override;

private:
    Task<void> StartSync();
    Task<void> LoadAsync();
    void StartAsync();

    bool isReady_ = false;
};

} // namespace Rhythm
