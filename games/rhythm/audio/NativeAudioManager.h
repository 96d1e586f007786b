#pragma once

#include "engine/core/ProcessValue.h"

namespace Rhythm {

// The switch for a platform's low-latency audio player. This platform has none and needs none: the
// engine's mixer works in blocks of 11 ms on an exact clock. So all sound takes the engine's path.
class NativeAudioManager {
public:
    static constexpr bool isPlatformSupported = false;

    static inline ProcessValue<bool> enabled; // the developer menu toggles it

    static bool ShouldUseNativeAudio() { return isPlatformSupported && *enabled; }
};

} // namespace Rhythm
