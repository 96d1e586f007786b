#include "engine/audio/SoundDevices.h"

#include "engine/audio/SdlSoundDriver.h"
#include "engine/core/Log.h"
#include "engine/core/RealTimeLimits.h"
#include "engine/core/World.h"

#include <SDL_thread.h>

#include <algorithm>
#include <thread>

void SoundLine::SetHandler(SoundDriver::Handler handler) {
    std::lock_guard lock(mutex_);
    handler_ = std::move(handler);
}

void SoundLine::End() {
    hasEnded_ = true;
    SetHandler({});
}

SoundDevices& SoundDevices::Current() { return World::Current().services.Get<SoundDevices>(); }

SoundDevices::SoundDevices() : driver_(std::make_shared<SdlSoundDriver>()) {
    World& world = World::Current();
    world.frameBeginning.Subscribe(world.lifetime(), [this] { Check(); });
}

SoundDevices::~SoundDevices() {
    for (const std::shared_ptr<SoundLine>& line : lines_)
        line->End();
    if (WaitForWork()) {
        StartWork();
        WaitForWork();
    }
}

void SoundDevices::SetDriver(std::unique_ptr<SoundDriver> driver) { driver_ = std::move(driver); }

std::shared_ptr<SoundLine> SoundDevices::Open(SoundDirection direction, SoundDriver::Handler handler) {
    nextTry_ = 0;
    return lines_.emplace_back(std::make_shared<SoundLine>(direction, std::move(handler)));
}

void SoundDevices::Check() {
    static constexpr double secondsBetweenTries = 1;
    if (work_.valid() && work_.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return;
    for (const std::shared_ptr<SoundLine>& line : lines_)
        if (line->device_ && driver_->HasFailed(line->device_))
            line->isOpen_ = false;
    std::erase_if(lines_, [](const auto& line) { return line->hasEnded_ && !line->device_; });
    if (Now().realSeconds() >= nextTry_
        && std::ranges::any_of(lines_, [this](const auto& line) { return NeedsWork(*line); })) {
        nextTry_ = Now().realSeconds() + secondsBetweenTries;
        StartWork();
    }
}

// Only while a device is open does anybody hear of new microphones.
bool SoundDevices::NeedsWork(const SoundLine& line) const {
    if (line.device_)
        return line.hasEnded_ || !line.isOpen_;
    return !line.hasBeenTried_ || line.direction_ == SoundDirection::ToLoudspeakers
        || driver_->HasMicrophone() || std::ranges::none_of(lines_, &SoundLine::IsOpen);
}

void SoundDevices::StartWork() {
    std::packaged_task<void()> work([driver = driver_, lines = lines_]() mutable {
        OpenAndClose(*driver, lines);
        driver.reset(); // ends on the main thread, unless that has gone
        SDL_TLSCleanup();
    });
    work_ = work.get_future();
    std::thread(std::move(work)).detach();
}

bool SoundDevices::WaitForWork() const {
    if (!work_.valid())
        return true;
    if (HasRealTimeLimits())
        return work_.wait_for(std::chrono::seconds(1)) == std::future_status::ready;
    work_.wait();
    return true;
}

// What one device has lost, the others and the list of microphones have lost, too: the sound server.
void SoundDevices::OpenAndClose(SoundDriver& driver, const Lines& lines) {
    const bool hasFailed =
        std::ranges::any_of(lines, [](const auto& line) { return line->device_ && !line->isOpen_; });
    for (const std::shared_ptr<SoundLine>& line : lines)
        if (line->device_ && (hasFailed || line->hasEnded_))
            Close(driver, *line);

    const auto isWanted = [](const auto& line) { return !line->hasEnded_; };
    if (std::ranges::none_of(lines, &SoundLine::IsOpen) && std::ranges::any_of(lines, isWanted))
        driver.Connect();
    for (const std::shared_ptr<SoundLine>& line : lines)
        if (!line->device_ && isWanted(line))
            Open(driver, line);
}

void SoundDevices::Open(SoundDriver& driver, const std::shared_ptr<SoundLine>& line) {
    const bool isMicrophone = line->direction_ == SoundDirection::FromMicrophone;
    const auto pass = [&driver, isMicrophone, line](std::span<float> samples, double steadySeconds) {
        // When the last microphone is unplugged, a sound server may go on with what the loudspeakers play.
        if (isMicrophone && !driver.HasMicrophone())
            std::ranges::fill(samples, 0.0f);
        std::lock_guard lock(line->mutex_);
        if (line->handler_)
            line->handler_(samples, steadySeconds);
    };
    try {
        if (!isMicrophone || driver.HasMicrophone()) {
            line->device_ = driver.Open(line->direction_, pass);
            line->isOpen_ = true;
        }
    } catch (const std::exception& error) {
        if (!line->hasBeenTried_ && !line->hasEnded_)
            Log(LogLevel::Warning,
                std::string(isMicrophone ? "No microphone: " : "No sound card: ") + error.what());
    }
    line->hasBeenTried_ = true;
}

void SoundDevices::Close(SoundDriver& driver, SoundLine& line) {
    line.isOpen_ = false;
    driver.Close(line.device_);
    line.device_ = 0;
}
