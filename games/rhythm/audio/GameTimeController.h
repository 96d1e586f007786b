#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/audio/MusicController.h"

namespace Rhythm {

// The play clock, by which every note is timed. It runs with the frames, and is set to the music's time
// when it has strayed from it. Without music it stands still.
class GameTimeController : public Component {
public:
    // Set by the scene
    Ref<MusicController> musicController;
    double timeResetThreshold = 0.1;

    double currentPlayTime = 0;
    double musicStartPlayOffsetInSeconds = 0;

    double CurrentPlayTime() const { return currentPlayTime; }
    void Reset() { currentPlayTime = 0; }

protected:
    void OnFrame() override;

private:
    bool wasMusicPlaying_ = false;
};

} // namespace Rhythm
