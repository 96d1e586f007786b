#pragma once

#include "engine/async/Event.h"
#include "engine/render/Image.h"
#include "engine/scene/Component.h"

#include <memory>
#include <optional>
#include <string>

class Texture;

enum class VideoStart { Playing, Paused };

// Plays a video with its sound into a texture, which a sprite or an image then shows. Videos are opened and
// decoded on threads of their own. One that cannot be played is logged by name, `failed` tells, and the
// texture shows a stand-in. A disabled player stands still, and goes on when it is enabled again.
class VideoPlayer : public Component {
public:
    VideoPlayer();
    ~VideoPlayer() override;

    // Scene data: opened when the component starts.
    std::string source;
    VideoStart start = VideoStart::Playing;

    // A file's path or an http(s) address. Takes the place of the video before.
    void Open(std::string newSource, VideoStart newStart = VideoStart::Playing);
    void Close();

    void Play(); // from the beginning if the video has ended; tries again if it failed
    void Pause();
    void Stop(); // pauses at the beginning
    void SetTime(double seconds);
    void SetFrame(int number);

    void SetLooping(bool isLooping);
    float speed() const { return speed_; }
    void SetSpeed(float speed); // sound keeps its height
    void SetMuted(bool isMuted);
    void SetVolume(float volume);

    bool IsOpen() const { return playback_ != nullptr; } // and has not failed
    bool IsPrepared() const;                             // size, length and the first picture are there
    bool IsPlaying() const;

    // Known once it is prepared.
    glm::ivec2 size() const;
    double length() const; // in seconds
    int lastFrame() const;

    double time() const;
    int frame() const;

    // What the video shows at the moment, black in the beginning. It stays the same texture.
    const std::shared_ptr<Texture>& texture();

    // The same picture in memory; empty as long as there is none.
    Image CopyPicture() const;

    Event<> prepared;
    Event<> started;           // also after a pause
    Event<> finished;          // once at each end, also between two loops of a loop
    Event<std::string> failed; // why

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Playback;

    void BeginSeek(double seconds);
    void ApplySound();
    bool Prepare();
    void Fail(const std::string& reason);
    void EndLoop(std::optional<double> newLoop);
    void ShowPicture(double timeAfterSeek);
    void UploadPicture();

    std::unique_ptr<Playback> playback_;
    std::shared_ptr<Texture> texture_;
    bool isLooping_ = false;
    bool isMuted_ = false;
    float speed_ = 1;
    float volume_ = 1;
};
