#include "engine/device/Device.h"

#include "engine/async/Waits.h"
#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/net/Http.h"
#include "engine/net/HttpAddress.h"

static constexpr float secondsBetweenLooks = 5;
static constexpr double secondsToAnswer = 20;

Device& ThisDevice() { return World::Current().services.Get<Device>(); }

static std::int64_t MeasureFreeMegabytes() {
    std::error_code error;
    const std::filesystem::space_info space = std::filesystem::space(DataFolder(), error);
    return error ? 0 : static_cast<std::int64_t>(space.available >> 20);
}

Device::Device() : freeMegabytes(MeasureFreeMegabytes) {
    if (Now().source() == ClockSource::Frames)
        return;
    machine = ReadMachine("/");
    Forget(Follow());
}

Task<void> Device::Follow() {
    while (true) {
        co_await Look();
        co_await Delay(secondsBetweenLooks, Clock::Unscaled);
    }
}

Task<void> Device::Look() {
    co_await OnWorker(); // some of the files take their time
    DeviceState now = ReadDeviceState("/");
    co_await OnMainThread();
    if (!serverAddress.empty()) {
        const bool isReachable = co_await CanReachServer();
        if (!isReachable)
            now.network = NetworkKind::None;
        else if (now.network == NetworkKind::None)
            now.network = NetworkKind::Local; // the server is on this machine
    }
    if (now != state.value())
        state.Set(now);
}

Task<bool> Device::CanReachServer() {
    try {
        co_await SendHttp({.method = "HEAD", .address = serverAddress, .timeLimit = secondsToAnswer});
        co_return true;
    } catch (const HttpFailure& failure) {
        // One on this machine may still be starting. Until then it takes connections, and lets them wait.
        if (failure.reason == HttpFailureReason::NoConnection)
            co_return false;
        co_return OriginOf(serverAddress).starts_with("http://127.0.0.1:");
    }
}
