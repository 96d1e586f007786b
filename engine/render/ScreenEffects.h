#pragma once

#include "engine/render/Color.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Surface.h"

#include <memory>

class Drawing;

// What happens to the whole picture of the cameras; the interface before it stays calm. Effects run by
// themselves, in real time. A new one takes the place of one of its kind.
class ScreenEffects {
public:
    static ScreenEffects& Current();

    ScreenEffects();

    void Flash(const Color& color, float seconds);
    void ComicFlash(float seconds); // rays from all sides
    void Shockwave(
        glm::vec2 center = glm::vec2(0.5f), float seconds = 1, float size = 2); // (1, 1): top right
    void ChromaticAberration(float seconds);
    void Shake(float seconds = 0.5f, float speed = 20, float size = 0.6f); // 1 is a fortieth of the height

    // These stay until they are set back, or the next scene is loaded.
    void SetBlur(float strength); // up to 1
    void SetVeil(const Color& color);

    void Clear();

    // For the screen: its cameras draw on this, shifted; then the effects take the picture over.
    Surface Begin(const Surface& screen);
    glm::mat4 shift() const;
    void Finish(const Surface& screen);

private:
    struct Effect {
        double start = 0;
        float seconds = 0;

        float progress() const; // from 0 to 1, then 1 for ever
        bool IsRunning() const { return progress() < 1; }
    };

    static Effect Started(float seconds);
    bool ChangesPixels() const;
    void Bend(const Surface& screen);
    void Blur(const Surface& screen);
    void DrawOver(Drawing& drawing, glm::vec2 size) const;

    Effect flash_;
    Color flashColor_;
    Effect comicFlash_;
    Effect shockwave_;
    glm::vec2 shockwaveCenter_ {0.5f};
    float shockwaveSize_ = 0;
    Effect aberration_;
    Effect shake_;
    float shakeSpeed_ = 0;
    float shakeSize_ = 0;
    float blur_ = 0;
    Color veil_ = transparent;

    std::unique_ptr<RenderTarget> picture_;
    std::unique_ptr<RenderTarget> halfBlurred_;
    std::unique_ptr<RenderTarget> blurred_;
};
