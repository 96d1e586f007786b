#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class AudioSource;

// The two voices of a game's scene. Either may be missing.
class AudioSourceManager : public Component {
public:
    Ref<AudioSource> backgroundAudio; // music
    Ref<AudioSource> soundEffect;
};
