#include "engine/camera/DriverCamera.h"

#include "engine/async/Waits.h"
#include "engine/camera/JpegDecoder.h"
#include "engine/core/Log.h"
#include "engine/core/RealTimeLimits.h"

#include <fmt/format.h>

#include <algorithm>

using namespace std::chrono_literals;

// Cameras need up to a second for the first picture, and more in the dark.
static constexpr auto longestSilence = 4s;
static constexpr float longestStart = 6; // seconds, with that silence
static constexpr auto longestEnd = 2s;
static constexpr float secondsToLoadAScene = 2;

static bool IsTwin(const CameraIdentity& a, const CameraIdentity& b) {
    return a.name == b.name && a.socket == b.socket;
}

// What its thread does. If the driver hangs, this goes on longer than the camera and the world.
struct DriverCamera::Work {
    std::shared_ptr<const DriverCalls> calls;
    CameraIdentity identity;
    std::shared_ptr<Mailbox> mailbox;
    std::shared_future<void> lastEnd; // of the thread before

    void Run(const CameraThread& thread) const;
    void TakePictures(const CameraThread& thread) const;
    std::shared_ptr<CameraDriver> FindDriver() const;
};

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
            if (std::optional<CameraIdentity> identity = driver.Identify()) {
                identity->number = int(std::ranges::count_if(
                    cameras, [&](const auto& camera) { return IsTwin(camera->identity(), *identity); }));
                cameras.push_back(std::make_shared<DriverCamera>(calls, *identity, driver.ReadFacing()));
            }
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

DriverCamera::~DriverCamera() {
    Stop();
    // The program may end now, and the camera shall have its settings back before.
    if (lastEnd_.valid())
        lastEnd_.wait_for(HasRealTimeLimits() ? longestEnd : 1h);
}

void DriverCamera::Open() {
    run_ = Lifetime();
    Forget(ReportHangingDriver());
    const Work work {calls_, identity_, mailbox(), lastEnd_};
    thread_ = std::make_unique<CameraThread>([work](const CameraThread& thread) { work.Run(thread); });
}

void DriverCamera::Close() {
    run_.End();
    lastEnd_ = CameraThread::EndLater(std::move(thread_));
}

// The thread that uses the driver can't report this: it hangs, too.
Task<void> DriverCamera::ReportHangingDriver() {
    co_await Delay(longestStart, Clock::Unscaled);
    if (state.value() != CameraState::Starting)
        co_return;
    Log(LogLevel::Warning, fmt::format("{}: The driver does not answer", identity_.name));
    state.Set(CameraState::Unsuitable);
}

void DriverCamera::StopIfUnused() {
    stopping_ = Lifetime();
    Forget(StopLater(stopping_));
}

Task<void> DriverCamera::StopLater(CancellationToken) {
    co_await Delay(secondsToLoadAScene, Clock::Unscaled);
    if (!pictureTaken.HasListeners())
        Stop();
}

void DriverCamera::Work::Run(const CameraThread& thread) const {
    if (lastEnd.valid()) // until then, the driver would say that another program has the camera
        lastEnd.wait();
    CameraState reported = CameraState::Running;
    while (!thread.IsStopping()) {
        try {
            TakePictures(thread);
        } catch (const CameraFailure& failure) {
            if (thread.IsStopping())
                return;
            if (std::exchange(reported, failure.state) != failure.state)
                Log(LogLevel::Warning, fmt::format("{}: {}", identity.name, failure.what()));
            mailbox->Report(failure.state);
        }
        thread.Wait(1s);
    }
}

void DriverCamera::Work::TakePictures(const CameraThread& thread) const {
    const std::shared_ptr<CameraDriver> driver = FindDriver();
    const std::shared_ptr<void> stopAtTheEnd(nullptr, [&](void*) { driver->Stop(); });
    driver->Start();
    std::optional<JpegDecoder> decoder;
    if (IsCompressed(driver->mode()))
        decoder.emplace();

    auto lastPicture = std::chrono::steady_clock::now();
    while (!thread.IsStopping()) {
        std::optional<CameraDriver::Buffer> buffer = driver->Take(thread.wakeUp(), 500);
        if (thread.IsStopping()) // where the driver hung, perhaps for so long that there is no world any more
            return;
        std::optional<JpegDecoder::Result> picture;
        if (buffer && decoder)
            picture = decoder->Decode(buffer->bytes);
        else if (buffer)
            picture = {driver->Describe(buffer->bytes), buffer->owner};

        if (picture) {
            lastPicture = std::chrono::steady_clock::now();
            mailbox->Report(CameraState::Running);
            mailbox->Deliver(
                std::make_shared<const CameraPicture>(picture->picture, buffer->time, picture->owner));
        } else if (HasRealTimeLimits() && std::chrono::steady_clock::now() - lastPicture > longestSilence) {
            throw CameraFailure(CameraState::Unsuitable, "The camera gives no pictures");
        }
    }
}

// It may have another number after it was plugged in again, or be in another socket.
std::shared_ptr<CameraDriver> DriverCamera::Work::FindDriver() const {
    std::shared_ptr<CameraDriver> similar;
    int twins = 0;
    CameraFailure failure(CameraState::Missing, "The camera is not plugged in");
    for (const std::filesystem::path& path : calls->ListDevices()) {
        try {
            const auto driver = std::make_shared<CameraDriver>(calls, path);
            const std::optional<CameraIdentity> found = driver->Identify();
            if (!found)
                continue;
            if (IsTwin(*found, identity) && twins++ == identity.number)
                return driver;
            if (found->name == identity.name || path == identity.name) // which it has while it is forbidden
                similar = driver;
        } catch (const CameraFailure& problem) {
            failure = problem; // perhaps of another camera, but nobody can tell
        }
    }
    if (!similar)
        throw failure;
    return similar;
}
