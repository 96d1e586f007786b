#include "engine/audio/AudioListener.h"

#include "engine/core/ProcessValue.h"

#include <algorithm>

static ProcessValue<std::vector<Ref<AudioListener>>> enabledListeners;

void AudioListener::OnEnabled() { enabledListeners->push_back(*this); }

Ref<AudioListener> AudioListener::Current() {
    std::vector<Ref<AudioListener>>& listeners = *enabledListeners;
    std::erase_if(listeners, [](const Ref<AudioListener>& listener) {
        return !listener || !listener->IsEnabled() || !listener->object().IsActiveInScene();
    });
    return listeners.empty() ? Ref<AudioListener>() : listeners.back();
}

float AudioListener::SideOf(const glm::vec3& point) const {
    static constexpr float halfPictureWidth = 16.0f / 9;
    return std::clamp(transform().ToLocal(point).x / halfPictureWidth, -1.0f, 1.0f);
}
