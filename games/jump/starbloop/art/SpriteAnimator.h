#pragma once

#include "engine/async/Event.h"
#include "engine/render/Picture.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

namespace FlappyJump {

// Shows one frame after the other in a sprite.
class SpriteAnimator : public Component {
public:
    struct Frame {
        PictureRef picture;
        glm::vec2 size {0};
    };

    // Set by the scene
    Ref<SpriteRenderer> spriteRenderer; // else the object's own
    std::vector<Frame> frames;
    int framesPerSecond = 10;
    bool loop = true;
    bool useUnscaledDeltaTime = false;
    bool isActive = true;

    Event<> onLoop; // at the end of the frames, whether they repeat or not

    void Setup(std::vector<Frame> newFrames, int newFramesPerSecond);
    void PlayStart();
    void SetTimerMax(float secondsPerFrame) { timerMax_ = secondsPerFrame; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void ShowCurrentFrame();

    float timer_ = 0;
    float timerMax_ = 1;
    std::size_t currentFrame_ = 0;
};

} // namespace FlappyJump
