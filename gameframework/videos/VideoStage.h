#pragma once

#include "engine/camera/virtualplayer/FigurePainter.h"
#include "engine/camera/virtualplayer/VirtualPlayer.h"
#include "engine/core/Rect.h"
#include "engine/render/Image.h"
#include "engine/scene/SceneObject.h"

class AudioSource;
class ShapeRenderer;
class Texture;

// The living room in which videos play, with somebody who is drawn. One sees what the camera sees, as in a
// mirror.
class VideoStage : public Component {
public:
    using Side = virtualplayer::Side;

    static constexpr float farEnough = 3.1f;

    // With a camera, and a little music.
    static VideoStage& AddTo(SceneObject& scene);

    virtualplayer::VirtualPlayer player {virtualplayer::looks[0]};
    float distance = farEnough; // of the player from the camera, in metres
    Ref<AudioSource> sounds;
    Ref<AudioSource> music;

    // Steps back from the camera.
    Task<void> StepBack(float from, float to, float seconds);

    // Where they are seen, in the world of the video. The lower end of a body may be its hips or its feet.
    Rect Body(bool isWhole) const;
    glm::vec2 Hand(Side side) const;

    // Of the player, who is far enough.
    void Reach(Side side, glm::vec2 position);

    // A sign that pops up on a disc.
    void ShowSign(const char* sign, glm::vec2 position, float size);

protected:
    void OnFrame() override;

private:
    glm::vec2 Seen(const glm::vec3& point) const; // in metres

    std::shared_ptr<Texture> picture_;
    Image room_;
    virtualplayer::FigurePainter painter_;
};
