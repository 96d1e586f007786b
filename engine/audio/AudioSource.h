#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

#include <glm/glm.hpp>

#include <optional>

class AudioVoice;

// Plays one clip, such as a scene's music, and any number of effects over it. A source falls silent
// when it is disabled. Sound takes no notice of the time scale: a pause stops the game, not the music.
class AudioSource : public Component {
public:
    ~AudioSource() override;

    bool playsWhenEnabled = false;

    const std::shared_ptr<AudioClip>& clip() const { return clip_; }
    void SetClip(std::shared_ptr<AudioClip> clip); // stops the one before

    float volume() const { return volume_; }
    void SetVolume(float volume); // 0 to 1; ends a fade

    bool isLooping() const { return isLooping_; }
    void SetLooping(bool isLooping);

    // Playing speed, and with it the pitch: 2 is an octave up.
    float pitch() const { return pitch_; }
    void SetPitch(float pitch);

    // Moves the pitch of the clip without its speed. 1 / pitch() makes music faster in the same key.
    void SetPitchShift(float factor);

    // Starts at time(): where it was paused, where SetTime put it, otherwise at the beginning. A clip that
    // is already playing begins anew.
    void Play();
    // Exactly at that time of the mixer's clock. Clips that must keep step, such as the layers of one piece
    // of music, begin together at a time a moment ahead.
    void PlayAt(double mixerSeconds);
    void Pause();
    void Resume(); // nothing unless it was paused
    void Stop();   // effects, too

    // Over whatever is playing. An effect keeps the volume and pitch that the source has now.
    void PlayOnce(std::shared_ptr<AudioClip> effect, float volume = 1);

    bool IsPlaying() const; // until the clip and all effects have ended; not while paused

    // Where the clip is, in seconds. Moves on smoothly between two frames. It may begin a little below 0, for
    // it takes a moment until the first sample is heard.
    double time() const;
    void SetTime(double seconds);

    // Moves the volume evenly in real time. The next fade takes over from where this one is, and cancels
    // its task.
    Task<void> FadeTo(float volume, float seconds);
    // Then stops, and has its volume back for the next start.
    Task<void> FadeOut(float seconds);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool CanPlay() const;
    void Start(std::optional<double> mixerSeconds);
    void StopClip();
    void ApplyVolume(float volume);
    Task<void> Fade(float goal, float seconds, CancellationToken);
    Task<void> FadeAndStop(float seconds, CancellationToken);

    std::shared_ptr<AudioClip> clip_;
    float volume_ = 1;
    float pitch_ = 1;
    float pitchShift_ = 1;
    bool isLooping_ = false;
    double startTime_ = 0;
    std::shared_ptr<AudioVoice> voice_; // of the clip
    std::vector<std::shared_ptr<AudioVoice>> effects_;
    Lifetime fade_;
};

// Effects that need no source. At a point of the world, they come from its side of the picture.
void PlaySound(std::shared_ptr<AudioClip> clip, float volume = 1);
void PlaySoundAt(const glm::vec3& point, std::shared_ptr<AudioClip> clip, float volume = 1);
