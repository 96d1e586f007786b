#include "engine/camera/Cameras.h"

#include "engine/camera/DriverCamera.h"
#include "engine/camera/VideoFileCamera.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/World.h"
#include "engine/device/Permissions.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

static std::shared_ptr<CameraDevice> MakeStandIn() {
    return std::make_shared<VirtualCamera>(glm::ivec2(1280, 720), PlayerGuide::Pointer);
}

// What stands in for a camera can be used by everybody.
static void PermitStandIn() {
    World::Current().services.Get<Permissions>().answers[Permission::Camera] = PermissionAnswer::Granted;
}

Cameras::Cameras() : driverCalls(std::make_shared<DriverCalls>()) {}

std::shared_ptr<void> Cameras::BeginDemo() {
    PermitStandIn();
    const std::shared_ptr<void> demo = isDemo() ? demo_.lock() : std::make_shared<bool>();
    demo_ = demo;
    return demo;
}

void Cameras::Replace(std::vector<std::shared_ptr<CameraDevice>> devices) {
    known_ = std::move(devices);
    isChosen_ = true;
}

static std::shared_ptr<CameraDevice> OpenVideoFile(const std::string& file) try {
    if (!std::filesystem::is_regular_file(file)) // a pipe would keep us waiting
        throw std::runtime_error("It is no file");
    return std::make_shared<VideoFileCamera>(file);
} catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("{} cannot take the camera's place. {}", file, error.what()));
}

void Cameras::Choose(const std::string& source) {
    int number = 0;
    const auto [end, error] = std::from_chars(source.data(), source.data() + source.size(), number);
    if (source == "virtual") {
        Replace({MakeStandIn()});
        PermitStandIn();
    } else if (error == std::errc() && end == source.data() + source.size()) {
        const std::vector<std::shared_ptr<CameraDevice>>& pluggedIn = FindPluggedIn();
        if (number < 0 || std::size_t(number) >= pluggedIn.size())
            throw std::runtime_error(fmt::format("There is no camera {}.", number));
        Replace({pluggedIn[std::size_t(number)]});
    } else {
        Replace({OpenVideoFile(source)});
        PermitStandIn();
    }
}

const std::vector<std::shared_ptr<CameraDevice>>& Cameras::FindPluggedIn() {
    pluggedIn_ = driverCalls->ListDevices();
    std::vector<std::shared_ptr<CameraDevice>> cameras;
    for (const std::shared_ptr<DriverCamera>& found : DriverCamera::List(driverCalls)) {
        const auto before = std::find_if(known_.begin(), known_.end(), [&](const auto& device) {
            const auto* camera = dynamic_cast<const DriverCamera*>(device.get());
            return camera && camera->identity() == found->identity();
        });
        cameras.push_back(before == known_.end() ? found : *before);
    }
    known_ = std::move(cameras);
    return known_;
}

std::vector<std::shared_ptr<CameraDevice>> Cameras::Find() {
    if (!isChosen_ && isDemo())
        return {MakeStandIn()};
    if (!isChosen_ && std::ranges::all_of(FindPluggedIn(), &CameraDevice::isLastResort)) {
        Log(LogLevel::Line,
            "No usable camera was found: a drawn player stands in. The mouse moves its hands.");
        return {MakeStandIn()};
    }
    std::ranges::stable_partition(known_, [](const auto& device) { return !device->isLastResort; });
    return known_;
}

bool Cameras::HaveChanged() const {
    return !isChosen_ && !isDemo() && driverCalls->ListDevices() != pluggedIn_;
}

CameraQuery::CameraQuery(Criterion criterion) : devices_(World::Current().services.Get<Cameras>().Find()) {
    if (criterion == Criterion::FacingPlayers)
        std::erase_if(devices_, [](const auto& device) { return device->facing() != CameraFacing::Players; });
}

std::shared_ptr<CameraDevice> CameraQuery::current() const {
    return devices_.empty() ? nullptr : devices_[index_];
}

void CameraQuery::Advance() {
    if (!devices_.empty())
        index_ = (index_ + 1) % devices_.size();
}
