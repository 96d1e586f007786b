#pragma once

#include <functional>
#include <span>

enum class SoundDirection { FromMicrophone, ToLoudspeakers };

// The calls to the system's sound, which tests replace. They can take half a minute while a sound server
// starts or hangs, so they are nothing for the main thread.
class SoundDriver {
public:
    // Brings samples, or takes the next ones (silence, unless they are changed), on the device's thread. The
    // first one was or will be heard at that moment of SteadySeconds().
    using Handler = std::function<void(std::span<float> samples, double steadySeconds)>;

    virtual ~SoundDriver() = default;

    virtual void Connect() = 0;                                      // anew, while no device is open
    virtual int Open(SoundDirection direction, Handler handler) = 0; // throws if that fails
    virtual void Close(int device) = 0;                              // the handler isn't called any more

    // These are quick, and for any thread.
    virtual bool HasFailed(int device) const = 0;
    virtual bool HasMicrophone() const = 0;
};
