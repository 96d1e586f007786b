#include "engine/audio/Microphone.h"

#include "engine/async/Waits.h"
#include "engine/audio/SoundDevices.h"
#include "engine/core/SteadySeconds.h"

Task<std::shared_ptr<Microphone>> Microphone::Find() {
    auto microphone = std::make_shared<Microphone>();
    co_await Until([line = microphone->line_] { return line->HasBeenTried(); });
    co_return microphone->line_->IsOpen() ? microphone : nullptr;
}

Microphone::Microphone() : line_(SoundDevices::Current().Open(SoundDirection::FromMicrophone, {})) {}
Microphone::~Microphone() { line_->End(); }

void Microphone::Start(Handler handler) {
    const double steadyTimeOffset = Now().realSeconds() - SteadySeconds();
    line_->SetHandler([handler = std::move(handler), steadyTimeOffset](std::span<float> samples,
                          double steadySeconds) { handler(samples, steadySeconds + steadyTimeOffset); });
}
