#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Label.h"
#include "engine/ui/interaction/PointerTarget.h"
#include "engine/ui/widgets/Button.h"
#include "pose/common/History.h"

#include <memory>
#include <optional>
#include <vector>

namespace Rhythm {

// A pool of sources, for sounds that are scheduled while earlier ones still wait or play.
class AudioSourceCollection : public Component {
public:
    int numOfAudioSources = 10;

    void PlayScheduled(std::shared_ptr<AudioClip> clip, double mixerSeconds);
    Ref<AudioSource> FindAvailableAudioSource() const;

protected:
    void OnCreated() override;

private:
    std::vector<Ref<AudioSource>> audioSources_;
};

// Measures how late sound is heard: it clicks evenly, a tester taps along, and the offset is shown.
class SoundCalibrationController : public PointerTarget {
public:
    enum class CalibrationMode { None, Normal, Scheduled, NativeAudio };

    // Set by the scene
    Ref<Button> startNormalButton, startScheduledButton, startNativeAudioButton, stopButton;
    Ref<Label> displayText;
    Ref<AudioSource> audioSource;
    Ref<AudioSourceCollection> audioSourceCollection;
    std::shared_ptr<AudioClip> testSound;
    float loopPeriod = 1;
    float avgHistoryLength = 10;

    void StartCalibration(CalibrationMode mode);
    void Reset() { StartCalibration(CalibrationMode::None); }
    void OnSoundHeard();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    // Times are physics time.
    struct Run {
        CalibrationMode mode;
        History<float> offsets;
        int clickCount = 0;
        double lastRequestTime = 0;
        double lastPlayTime = 0; // when that click is due
        float lastOffset = 0;
        float avgOffset = 0;
    };

    void Click();

    std::optional<Run> run_;
};

} // namespace Rhythm
