#include "engine/device/Device.h"

#include "engine/device/Desktop.h"
#include "engine/device/Machine.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::SizeIs;

TEST(Device, ReadsWhatTheSystemTells) {
    TestFolder root;
    EXPECT_EQ(ReadDeviceState(root.path()), (DeviceState {.network = NetworkKind::None}));

    root.Write("sys/class/thermal/thermal_zone0/temp", "40000\n");
    root.Write("sys/class/thermal/thermal_zone1/temp", "91500\n");
    root.Write("sys/class/thermal/thermal_zone1/trip_point_0_type", "passive\n");
    root.Write("sys/class/thermal/thermal_zone1/trip_point_0_temp", "80000\n");
    root.Write("sys/class/thermal/thermal_zone1/trip_point_1_type", "critical\n");
    root.Write("sys/class/thermal/thermal_zone1/trip_point_1_temp", "100000\n");
    root.Write("sys/class/power_supply/AC/type", "Mains\n");
    root.Write("sys/class/power_supply/BAT0/type", "Battery\n");
    root.Write("sys/class/power_supply/BAT0/status", "Not charging\n");
    root.Write("sys/firmware/acpi/platform_profile", "low-power\n");
    root.Write("proc/net/route", "Iface\tDestination\tGateway\nwwan0\t00000000\t010200C0\n");
    root.Write("sys/class/net/wwan0/uevent", "INTERFACE=wwan0\nDEVTYPE=wwan\n");

    const DeviceState state = ReadDeviceState(root.path());
    EXPECT_EQ(state.thermalState, ThermalState::Severe);
    EXPECT_EQ(state.battery, BatteryStatus::NotCharging);
    EXPECT_TRUE(state.isSavingPower);
    EXPECT_EQ(state.network, NetworkKind::Mobile);

    root.Write("sys/class/net/wwan0/uevent", "DEVTYPE=wlan\n");
    root.Write("sys/class/thermal/thermal_zone1/temp", "100000\n");
    EXPECT_EQ(ReadDeviceState(root.path()).network, NetworkKind::Local);
    EXPECT_EQ(ReadDeviceState(root.path()).thermalState, ThermalState::Shutdown);
}

TEST(Device, ReadsWhatTheMachineIs) {
    TestFolder root;
    root.Write("sys/class/dmi/id/sys_vendor", "Acme\n");
    root.Write("sys/class/dmi/id/product_name", "Deskbook 3\n");
    root.Write("proc/cpuinfo", "processor\t: 0\nmodel name\t: Fast CPU @ 3 GHz\n\nprocessor\t: 1\n");
    root.Write("proc/meminfo", "MemTotal:       16316412 kB\nMemFree: 1 kB\n");
    root.Write("etc/os-release", "NAME=\"System\"\nPRETTY_NAME=\"System 12 (name)\"\n");

    const Machine machine = ReadMachine(root.path());
    EXPECT_EQ(machine.model, "Acme Deskbook 3");
    EXPECT_EQ(machine.processor, "Fast CPU @ 3 GHz");
    EXPECT_EQ(machine.system, "System 12 (name)");
    EXPECT_EQ(machine.memoryMegabytes, 15933);
    EXPECT_GT(ReadMemoryUse().resident, 1);
    EXPECT_GT(ReadMemoryUse().allocated, 1);
}

TEST(Device, IsOnlineWhileItsServerAnswers) {
    TestWorld world;
    Device& device = ThisDevice();
    const auto look = [&] {
        const Task<void> task = device.Look();
        EXPECT_TRUE(world.StepUntil([&] { return !task.IsRunning(); }));
        return device.state.value().network;
    };
    {
        TestServer server([](const auto&) { return TestServer::Answer(500, ""); });
        device.serverAddress = server.address();
        EXPECT_NE(look(), NetworkKind::None);
    }
    EXPECT_EQ(look(), NetworkKind::None);
    {
        TestServer startsAgain([](const auto&) { return TestServer::Reply(); });
        device.serverAddress = startsAgain.address();
        EXPECT_NE(look(), NetworkKind::None);
    }
    EXPECT_EQ(look(), NetworkKind::None);
}

TEST(Device, OpensOnlyWebAndMailAddresses) {
    TestWorld world;
    Desktop desktop;
    std::vector<std::string> opened;
    desktop.browser = [&](const std::string& address) { opened.push_back(address); };
    for (const char* address :
        {"https://example.com/?a=$(b)", "mailto:a@example.com", "file:///etc/passwd", "--help", "https"})
        desktop.OpenAddress(address);
    EXPECT_THAT(opened, ElementsAre("https://example.com/?a=$(b)", "mailto:a@example.com"));
    EXPECT_THAT(world.TakeErrors(), SizeIs(3));
}
