#include "engine/audio/SdlSoundDriver.h"

#include "engine/audio/AudioMixer.h"
#include "engine/audio/Microphone.h"
#include "engine/core/Environment.h"
#include "engine/core/SteadySeconds.h"

#include <SDL.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

static constexpr const char* soundServer = "pulseaudio"; // also where PipeWire plays its part

static void SetServerLatency(const char* milliseconds) { SetOwnVariable("PULSE_LATENCY_MSEC", milliseconds); }

// Devices are opened on another thread, which may add no variable.
SdlSoundDriver::SdlSoundDriver() { SetServerLatency("50"); }

SdlSoundDriver::~SdlSoundDriver() { SDL_AudioQuit(); }

// What has worked before is taken again: a sound server that is being restarted must find its card free.
void SdlSoundDriver::Connect() {
    SDL_AudioQuit();
    SDL_AudioInit(system_.empty() ? nullptr : system_.c_str());
}

int SdlSoundDriver::Open(SoundDirection direction, Handler handler) {
    const bool isMicrophone = direction == SoundDirection::FromMicrophone;
    const char* system = SDL_GetCurrentAudioDriver();
    const bool hasServer = system && std::string(system) == soundServer;

    // ALSA complains whenever it is to open a card where there is none. Only the first try is worth that, for
    // the user may have set up something that isn't listed.
    if (std::exchange(hasBeenTried_, true) && !hasServer && SDL_GetNumAudioDevices(isMicrophone) == 0)
        throw std::runtime_error("Nothing is plugged in");

    SDL_AudioSpec wanted {};
    wanted.freq = AudioMixer::sampleRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = isMicrophone ? Microphone::channelCount : AudioMixer::channelCount;
    wanted.samples = isMicrophone || !hasServer ? 1024 : 512;
    const double blockSeconds = double(wanted.samples) / wanted.freq;

    // SDL would give the server one block as its whole reserve. A busy processor needs more, but with longer
    // blocks, what somebody hits would be heard late.
    double reserveSeconds = blockSeconds;
    if (hasServer) {
        SetServerLatency(isMicrophone ? "20" : "50");
        reserveSeconds = 0.042; // on average, when it asks for more
    }

    auto device = std::make_unique<Device>(std::move(handler), isMicrophone ? -blockSeconds : reserveSeconds);
    wanted.userdata = device.get();
    wanted.callback = [](void* userData, Uint8* bytes, int size) {
        const Device& self = *static_cast<Device*>(userData);
        const std::span samples(reinterpret_cast<float*>(bytes), std::size_t(size) / sizeof(float));
        if (self.secondsUntilHeard > 0)
            std::ranges::fill(samples, 0.0f);
        self.handler(samples, SteadySeconds() + self.secondsUntilHeard);
    };
    const int number = int(SDL_OpenAudioDevice(nullptr, isMicrophone, &wanted, nullptr, 0));
    if (number == 0)
        throw std::runtime_error(SDL_GetError());
    devices_[number] = std::move(device);
    system_ = system;
    SDL_PauseAudioDevice(number, false);
    return number;
}

void SdlSoundDriver::Close(int device) {
    SDL_CloseAudioDevice(device);
    devices_.erase(device);
}

bool SdlSoundDriver::HasFailed(int device) const {
    return SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED;
}

// Monitors, which record what the loudspeakers play, are not listed.
bool SdlSoundDriver::HasMicrophone() const {
    static constexpr int isCapture = 1;
    return SDL_GetNumAudioDevices(isCapture) > 0;
}
