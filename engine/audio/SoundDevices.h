#pragma once

#include "engine/audio/SoundDriver.h"

#include <atomic>
#include <future>
#include <memory>
#include <mutex>
#include <vector>

// The way to the loudspeakers or from the microphone, for whoever has asked for it.
class SoundLine {
public:
    SoundLine(SoundDirection direction, SoundDriver::Handler handler)
        : direction_(direction), handler_(std::move(handler)) {}

    bool IsOpen() const { return isOpen_; }
    bool HasBeenTried() const { return hasBeenTried_; }

    void SetHandler(SoundDriver::Handler handler); // the one before isn't called any more
    void End();                                    // for good

private:
    friend class SoundDevices;

    const SoundDirection direction_;
    std::atomic<bool> isOpen_ = false;
    std::atomic<bool> hasBeenTried_ = false;
    std::atomic<bool> hasEnded_ = false;
    int device_ = 0; // of the driver; may have failed meanwhile

    std::mutex mutex_;
    SoundDriver::Handler handler_;
};

// Opens the sound devices that somebody wants, and again after each failure: a sound server can be restarted,
// or come up late. Nobody waits for that, not even the end of the program.
class SoundDevices {
public:
    static SoundDevices& Current();

    SoundDevices();
    ~SoundDevices();

    void SetDriver(std::unique_ptr<SoundDriver> driver); // before the first line, for tests

    std::shared_ptr<SoundLine> Open(SoundDirection direction, SoundDriver::Handler handler);

private:
    using Lines = std::vector<std::shared_ptr<SoundLine>>;

    static void OpenAndClose(SoundDriver& driver, const Lines& lines);
    static void Open(SoundDriver& driver, const std::shared_ptr<SoundLine>& line);
    static void Close(SoundDriver& driver, SoundLine& line);

    void Check();
    bool NeedsWork(const SoundLine& line) const;
    void StartWork();
    bool WaitForWork() const; // false if it takes too long

    std::shared_ptr<SoundDriver> driver_;
    Lines lines_;
    std::future<void> work_; // on a thread of its own
    double nextTry_ = 0;
};
