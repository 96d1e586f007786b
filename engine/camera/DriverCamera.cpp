#include "engine/camera/DriverCamera.h"

#include "engine/async/Waits.h"
#include "engine/camera/JpegDecoder.h"
#include "engine/core/Log.h"
#include "engine/core/RealTimeLimits.h"

#include <fmt/format.h>

using namespace std::chrono_literals;

// Cameras need up to a second for the first picture, and more in the dark.
static constexpr auto longestSilence = 4s;
static constexpr float secondsToLoadAScene = 2;

DriverCamera::DriverCamera(
    std::shared_ptr<const DriverCalls> calls, CameraIdentity identity, CameraFacing facing)
    : calls_(std::move(calls)), identity_(std::move(identity)), facing_(facing) {}

std::vector<std::shared_ptr<DriverCamera>> DriverCamera::List(
    const std::shared_ptr<const DriverCalls>& calls) {
    std::vector<std::shared_ptr<DriverCamera>> cameras;
    std::shared_ptr<DriverCamera> forbidden;
    for (const std::filesystem::path& path : calls->ListDevices()) {
        try {
            const CameraDriver driver(calls, path);
            if (const std::optional<CameraIdentity> identity = driver.Identify())
                cameras.push_back(std::make_shared<DriverCamera>(calls, *identity, driver.ReadFacing()));
        } catch (const CameraFailure& failure) {
            Log(LogLevel::Warning, fmt::format("{}: {}", path.string(), failure.what()));
            if (failure.state == CameraState::Forbidden)
                forbidden = std::make_shared<DriverCamera>(
                    calls, CameraIdentity {path.string(), {}}, CameraFacing::Players);
        }
    }
    // It will say so when it is started, and people can do something about it.
    if (cameras.empty() && forbidden)
        cameras.push_back(forbidden);
    return cameras;
}

void DriverCamera::Open() {
    thread_ = std::make_unique<CameraThread>([this](const CameraThread& thread) { Run(thread); });
}

void DriverCamera::StopIfUnused() {
    stopping_ = Lifetime();
    Forget(StopLater());
}

Task<void> DriverCamera::StopLater() {
    co_await Delay(secondsToLoadAScene, Clock::Unscaled);
    if (!pictureTaken.HasListeners())
        Stop();
}

void DriverCamera::Run(const CameraThread& thread) {
    CameraState reported = CameraState::Running;
    while (!thread.IsStopping()) {
        try {
            TakePictures(thread);
        } catch (const CameraFailure& failure) {
            if (std::exchange(reported, failure.state) != failure.state)
                Log(LogLevel::Warning, fmt::format("{}: {}", identity_.name, failure.what()));
            mailbox()->Report(failure.state);
        }
        thread.Wait(1s);
    }
}

void DriverCamera::TakePictures(const CameraThread& thread) {
    const std::shared_ptr<CameraDriver> driver = FindDriver();
    const std::shared_ptr<void> stopAtTheEnd(nullptr, [&](void*) { driver->Stop(); });
    driver->Start();
    std::optional<JpegDecoder> decoder;
    if (IsCompressed(driver->mode()))
        decoder.emplace();

    auto lastPicture = std::chrono::steady_clock::now();
    while (!thread.IsStopping()) {
        std::optional<CameraDriver::Buffer> buffer = driver->Take(thread.wakeUp(), 500);
        std::optional<JpegDecoder::Result> picture;
        if (buffer && decoder)
            picture = decoder->Decode(buffer->bytes);
        else if (buffer)
            picture = {driver->Describe(buffer->bytes), buffer->owner};

        if (picture) {
            lastPicture = std::chrono::steady_clock::now();
            mailbox()->Report(CameraState::Running);
            mailbox()->Deliver(
                std::make_shared<const CameraPicture>(picture->picture, buffer->time, picture->owner));
        } else if (HasRealTimeLimits() && std::chrono::steady_clock::now() - lastPicture > longestSilence) {
            throw CameraFailure(CameraState::Unsuitable, "The camera gives no pictures");
        }
    }
}

// It may have another number after it was plugged in again, or be in another socket.
std::shared_ptr<CameraDriver> DriverCamera::FindDriver() const {
    std::shared_ptr<CameraDriver> similar;
    CameraFailure failure(CameraState::Missing, "The camera is not plugged in");
    for (const std::filesystem::path& path : calls_->ListDevices()) {
        try {
            const auto driver = std::make_shared<CameraDriver>(calls_, path);
            const std::optional<CameraIdentity> identity = driver->Identify();
            if (identity == identity_)
                return driver;
            if (identity && identity->name == identity_.name)
                similar = driver;
        } catch (const CameraFailure& problem) {
            failure = problem; // perhaps of another camera, but nobody can tell
        }
    }
    if (!similar)
        throw failure;
    return similar;
}
