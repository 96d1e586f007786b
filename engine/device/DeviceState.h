#pragma once

#include <filesystem>

// How the machine is doing. The names and numbers are part of reports.

enum class ThermalState { None, Light, Moderate, Severe, Critical, Emergency, Shutdown };

enum class BatteryStatus { Unknown, Charging, Discharging, NotCharging, Full };

enum class NetworkKind {
    None,
    Mobile, // costs by the byte
    Local,  // a cable or Wi-Fi
};

struct DeviceState {
    ThermalState thermalState = ThermalState::None;
    bool isSavingPower = false;
    BatteryStatus battery = BatteryStatus::Unknown; // or none
    NetworkKind network = NetworkKind::Local;

    bool operator==(const DeviceState&) const = default;
};

// What the system's files tell below a root folder: "/", or one made by a test.
DeviceState ReadDeviceState(const std::filesystem::path& root);
