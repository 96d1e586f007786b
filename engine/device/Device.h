#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/device/DeviceState.h"
#include "engine/device/Machine.h"

#include <cstdint>
#include <functional>
#include <glm/vec3.hpp>
#include <string>

// The machine while the application runs. In a test nothing is measured; the test sets what it needs:
//
//     ThisDevice().state.Set({.network = NetworkKind::None});
class Device {
public:
    Device();

    Machine machine;

    ReactiveProperty<DeviceState> state; // set when something has changed
    Task<void> Look();                   // for what cannot wait some seconds for the next one

    // The internet counts as reachable when this server answers, whatever it says; one on this machine need
    // only be there. Without a server, a network is enough.
    std::string serverAddress;

    std::function<std::int64_t()> freeMegabytes; // where the application keeps its data

    // In g, by the device's own axes. A desktop has no sensor for it, and stands upright.
    glm::vec3 gravity {0, -1, 0};

    operator const CancellationToken&() const { return lifetime_; }

private:
    Task<void> Follow();
    Task<bool> CanReachServer();

    Lifetime lifetime_;
};

// That of the running World.
Device& ThisDevice();
