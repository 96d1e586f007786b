#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/beat/AudioBeatDetector.h"

namespace Rhythm {

// The base of everything that pulses with the music.
class AudioBeatBasedChanger : public Component {
public:
    Ref<AudioBeatDetector> audioBeatDetector; // set by the scene

    bool isOnBeat = false; // from a beat until its transition has ended

    virtual void OnBeat() { isOnBeat = true; }
    void ClaimBeatFinish() { isOnBeat = false; }

protected:
    void OnCreated() override;

    bool IsActiveAndEnabled() const;
};

} // namespace Rhythm
