/*
 * Steps a sprite through a list of pictures at a fixed rate. Setup or PlayStart begins at the
 * first frame, and OnFrame adds up time and advances. Without frames the animator switches itself
 * off until Setup brings some.
 */
#include "games/jump/starbloop/art/SpriteAnimator.h"

#include "engine/core/Time.h"

namespace FlappyJump {

void SpriteAnimator::OnCreated() {
    if (!spriteRenderer)
        spriteRenderer = object().Find<SpriteRenderer>();
    timerMax_ = 1.0f / float(framesPerSecond);
    if (frames.empty())
        isActive = false;
    else
        ShowCurrentFrame();
}

// The list needs at least one frame, as PlayStart shows the first at once and at() throws on an
// empty list.
void SpriteAnimator::Setup(std::vector<Frame> newFrames, int newFramesPerSecond) {
    frames = std::move(newFrames);
    framesPerSecond = newFramesPerSecond;
    timerMax_ = 1.0f / float(framesPerSecond);
    PlayStart();
}

void SpriteAnimator::PlayStart() {
    timer_ = 0;
    currentFrame_ = 0;
    ShowCurrentFrame();
    isActive = true;
}

void SpriteAnimator::OnFrame() {
    if (!isActive || frames.empty())
        return;

    timer_ += useUnscaledDeltaTime ? Now().unscaledFrameSeconds() : Now().frameSeconds();
    // A long frame can skip several pictures: with 0.1 s each, 0.25 s advances two and keeps 0.05
    // s for later.
    while (isActive && timer_ >= timerMax_) {
        timer_ -= timerMax_;
        currentFrame_ = (currentFrame_ + 1) % frames.size();
        if (currentFrame_ == 0) {
            // Cleared before the event, so a handler may call PlayStart to begin again. Otherwise
            // a run that does not repeat keeps the picture last shown.
            isActive = loop;
            onLoop.Raise();
        }
    }
    if (isActive)
        ShowCurrentFrame();
}

void SpriteAnimator::ShowCurrentFrame() {
    spriteRenderer->picture = frames.at(currentFrame_).picture;
    spriteRenderer->size = frames[currentFrame_].size;
}

} // namespace FlappyJump
