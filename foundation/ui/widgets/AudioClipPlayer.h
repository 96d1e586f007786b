#pragma once // not used by the application yet

#include "engine/scene/Component.h"

#include <memory>
#include <vector>

class AudioClip;

// The voice of a thing: plays one of its sounds at its place.
class AudioClipPlayer : public Component {
public:
    // Each has the weights of those before it in its own: with 1, 3 and 6 they are played once, twice and
    // three times in six.
    struct ClipConfig {
        int weight = 0;
        std::shared_ptr<AudioClip> clip;
    };

    // Set by the scene
    std::shared_ptr<AudioClip> defaultClip; // may be missing
    std::vector<ClipConfig> clips;

    void PlayDefaultClip();
    void PlayRandomClip();

private:
    void Play(const std::shared_ptr<AudioClip>& clip);
};
