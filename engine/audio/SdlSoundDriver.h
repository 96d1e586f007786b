#pragma once

#include "engine/audio/SoundDriver.h"

#include <map>
#include <memory>
#include <string>

// The system's sound, by way of SDL.
class SdlSoundDriver final : public SoundDriver {
public:
    SdlSoundDriver();
    ~SdlSoundDriver() override;

    void Connect() override;
    int Open(SoundDirection direction, Handler handler) override;
    void Close(int device) override;
    bool HasFailed(int device) const override;
    bool HasMicrophone() const override;

private:
    struct Device {
        Handler handler;
        double secondsUntilHeard; // from the call to the first sample
    };

    std::string system_; // that has worked; any until then
    bool hasBeenTried_ = false;
    std::map<int, std::unique_ptr<Device>> devices_;
};
