#include "engine/audio/Microphone.h"

#include "engine/core/SteadySeconds.h"
#include "engine/core/Time.h"

#include <SDL.h>

std::shared_ptr<Microphone> Microphone::Find() {
    static constexpr int isCapture = 1;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || SDL_GetNumAudioDevices(isCapture) == 0)
        return nullptr;
    return std::shared_ptr<Microphone>(new Microphone());
}

bool Microphone::Start(Handler handler) {
    static constexpr int isCapture = 1;
    Stop();
    handler_ = std::move(handler);
    steadyTimeOffset_ = Now().realSeconds() - SteadySeconds();

    SDL_AudioSpec wanted {};
    wanted.freq = sampleRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = channelCount;
    wanted.samples = 1024;
    wanted.userdata = this;
    wanted.callback = [](void* userData, Uint8* bytes, int size) {
        const auto& self = *static_cast<Microphone*>(userData);
        const std::span samples(reinterpret_cast<const float*>(bytes), std::size_t(size) / sizeof(float));
        const double duration = double(samples.size()) / sampleRate;
        self.handler_(samples, SteadySeconds() + self.steadyTimeOffset_ - duration);
    };
    device_ = SDL_OpenAudioDevice(nullptr, isCapture, &wanted, nullptr, 0);
    if (device_)
        SDL_PauseAudioDevice(device_, 0);
    return device_ != 0;
}

void Microphone::Stop() {
    if (device_)
        SDL_CloseAudioDevice(device_);
    device_ = 0;
}
