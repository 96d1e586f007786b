#pragma once

#include "engine/async/Event.h"
#include "engine/render/Image.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>

class Texture;

enum class VideoStart { Playing, Paused };

// Plays a film with its sound into a texture, which a sprite or an image then shows. Films are opened and
// decoded on threads of their own. A film that cannot be played is logged by name, and `failed` tells.
class VideoPlayer : public Component {
public:
    VideoPlayer();
    ~VideoPlayer() override;

    // Scene data: opened when the component starts.
    std::string source;
    VideoStart start = VideoStart::Playing;

    // A file's path or an http(s) address. Takes the place of the film before.
    void Open(std::string newSource, VideoStart newStart = VideoStart::Playing);
    void Close();

    void Play(); // from the beginning if the film has ended
    void Pause();
    void Stop(); // pauses at the beginning
    void SetTime(double seconds);
    void SetFrame(int number);

    void SetLooping(bool isLooping);
    float speed() const;
    void SetSpeed(float speed); // sound keeps its height
    void SetMuted(bool isMuted);
    void SetVolume(float volume);

    bool IsOpen() const;     // something to play was given, and has not failed
    bool IsPrepared() const; // size, length and the first picture are there
    bool IsPlaying() const;

    // Known once it is prepared.
    glm::ivec2 size() const;
    double length() const;
    int lastFrame() const;

    double time() const;
    int frame() const;

    // What the film shows at the moment. The texture stays the same while the film does; it is black until
    // the first picture is there.
    const std::shared_ptr<Texture>& texture() const;

    // The same picture in memory; empty as long as there is none.
    Image CopyPicture() const;

    Event<> prepared;
    Event<> started;           // playing, after every Play
    Event<> finished;          // once at each end, also between two rounds of a loop
    Event<std::string> failed; // why

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    class Film;
    std::unique_ptr<Film> film_;
};
