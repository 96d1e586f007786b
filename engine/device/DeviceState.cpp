#include "engine/device/DeviceState.h"

#include "engine/device/SystemFiles.h"

#include <fstream>
#include <map>

static int ReadNumber(const std::filesystem::path& path, int otherwise) {
    std::ifstream(path) >> otherwise;
    return otherwise;
}

// The temperature at which the machine switches itself off, in thousandths of a degree.
static int ReadCriticalTemperature(const std::filesystem::path& zone) {
    for (int i = 0;; ++i) {
        const std::string trip = "trip_point_" + std::to_string(i);
        const std::string kind = ReadLine(zone / (trip + "_type"));
        if (kind.empty() || kind == "critical")
            return ReadNumber(zone / (trip + "_temp"), 0);
    }
}

static ThermalState StateAt(int degreesBelowCritical) {
    static constexpr int limits[] = {0, 3, 6, 10, 15, 20}; // from Shutdown to Light
    int state = static_cast<int>(ThermalState::Shutdown);
    for (const int limit : limits) {
        if (degreesBelowCritical <= limit)
            break;
        --state;
    }
    return static_cast<ThermalState>(state);
}

static ThermalState ReadThermalState(const std::filesystem::path& root) {
    ThermalState hottest = ThermalState::None;
    for (const std::filesystem::path& zone : FilesIn(root / "sys/class/thermal")) {
        const int critical = ReadCriticalTemperature(zone);
        const int temperature = ReadNumber(zone / "temp", 0);
        if (critical > 0)
            hottest = std::max(hottest, StateAt((critical - temperature) / 1000));
    }
    return hottest;
}

static BatteryStatus ReadBattery(const std::filesystem::path& root) {
    static const std::map<std::string, BatteryStatus> statuses = {{"Charging", BatteryStatus::Charging},
        {"Discharging", BatteryStatus::Discharging}, {"Not charging", BatteryStatus::NotCharging},
        {"Full", BatteryStatus::Full}};
    for (const std::filesystem::path& supply : FilesIn(root / "sys/class/power_supply")) {
        const auto status = statuses.find(ReadLine(supply / "status"));
        if (ReadLine(supply / "type") == "Battery" && status != statuses.end())
            return status->second;
    }
    return BatteryStatus::Unknown;
}

// The interface through which the internet is reached.
static NetworkKind ReadNetwork(const std::filesystem::path& root) {
    std::ifstream routes(root / "proc/net/route");
    for (std::string line; std::getline(routes, line);) {
        std::istringstream columns(line);
        std::string interface;
        std::string destination;
        columns >> interface >> destination;
        if (destination == "00000000")
            return ReadEntry(root / "sys/class/net" / interface / "uevent", "DEVTYPE") == "wwan"
                ? NetworkKind::Mobile
                : NetworkKind::Local;
    }
    return NetworkKind::None;
}

DeviceState ReadDeviceState(const std::filesystem::path& root) {
    return {.thermalState = ReadThermalState(root),
        .isSavingPower = ReadLine(root / "sys/firmware/acpi/platform_profile") == "low-power",
        .battery = ReadBattery(root),
        .network = ReadNetwork(root)};
}
