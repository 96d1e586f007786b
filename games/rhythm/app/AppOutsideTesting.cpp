/*
 * Times the opening of the menu scene in two ways. The sync button loads it directly; the async
 * pair first reads its assets, then opens it on a second press. Both store the start time in a
 * process value, from which LogLoadingTimeIfAvailable works out the duration.
 */
#include "games/rhythm/app/AppOutsideTesting.h"

#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/core/ProcessValue.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/scene/Scenes.h"
#include "games/rhythm/app/SceneNames.h"

#include <fmt/format.h>
#include <optional>

namespace Rhythm {

static constexpr float pressFeedbackSeconds = 0.1f;
static constexpr float readyProgress = 0.9f; // all is done but the activation

// Empty until a start button is pressed, in which case nothing is logged. It is no member, as a
// static method reads it.
static ProcessValue<std::optional<double>> lastStartLoadingTime;

void AppOutsideTesting::LogLoadingTimeIfAvailable(double loadedTime) {
    if (*lastStartLoadingTime)
        Log(LogLevel::Line,
            fmt::format("[AppOutside] Loading time: {}", loadedTime - **lastStartLoadingTime));
}

void AppOutsideTesting::OnCreated() {
    startSyncButton->clicked.Subscribe(*this, [this] { Forget(StartSync()); });
    loadAsyncButton->clicked.Subscribe(*this, [this] { Forget(LoadAsync()); });
    startAsyncButton->clicked.Subscribe(*this, [this] { StartAsync(); });
}

Task<void> AppOutsideTesting::StartSync() {
    *lastStartLoadingTime = Now().realSeconds();
    Log(LogLevel::Line, "[AppOutside] start loading sync");
    // The clock is already running, so this 0.1 s counts in the logged loading time. In LoadAsync
    // the clock starts after the delay.
    co_await Delay(pressFeedbackSeconds);
    co_await World::Current().scenes.Load(SceneNames::menu, LoadMode::Single);
}

// A scene is built in one go, so what can be done ahead is to read its assets.
Task<void> AppOutsideTesting::LoadAsync() {
    const auto show = [this](float progress) {
        loadingProgressText->SetText(fmt::format("progress:{} ready:{}", progress, isReady_));
    };
    co_await Delay(pressFeedbackSeconds);
    const double start = Now().realSeconds();
    show(0);
    // preload runs in one go and holds up the frame, so the label gets a frame to show 0 first.
    co_await NextFrame();
    preload();
    isReady_ = true;
    show(readyProgress);
    Log(LogLevel::Line, fmt::format("[AppOutside] loading time: {}", Now().realSeconds() - start));
}

void AppOutsideTesting::StartAsync() {
    *lastStartLoadingTime = Now().realSeconds();
    // A press before preload is done starts no load.
    if (isReady_)
        Forget(World::Current().scenes.Load(SceneNames::menu, LoadMode::Single));
}

} // namespace Rhythm
