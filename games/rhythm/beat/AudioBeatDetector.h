#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <memory>
#include <optional>

class BeatListener;

namespace Rhythm {

class MusicInfo;

// Tells decorations of every beat: by listening to what is played, or by a timer at the song's tempo.
class AudioBeatDetector : public Component {
public:
    enum class BeatProviderType { AudioVisualizerLib, MusicInfo };

    // Set by the scene
    BeatProviderType beatProviderType = BeatProviderType::AudioVisualizerLib;
    Ref<BeatListener> audioEventListener;

    Event<> OnBeat;

    void SetMusicInfo(std::shared_ptr<const MusicInfo> info);
    void SetBeatProviderType(BeatProviderType type) { beatProviderType = type; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    std::shared_ptr<const MusicInfo> musicInfo_;
    std::optional<double> lastBeatTime_; // in physics time
};

} // namespace Rhythm
