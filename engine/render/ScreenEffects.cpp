#include "engine/render/ScreenEffects.h"

#include "engine/core/World.h"
#include "engine/render/Drawing.h"
#include "engine/render/gl/FullPicture.h"
#include "engine/render/gl/Shaders.h"

#include <glm/gtc/constants.hpp>
#include <glm/gtc/matrix_transform.hpp>

ScreenEffects& ScreenEffects::Current() { return World::Current().services.Get<ScreenEffects>(); }

ScreenEffects::ScreenEffects() {
    World& world = World::Current();
    world.scenes.allScenesUnloaded.Subscribe(world.lifetime(), [this] { Clear(); });
}

float ScreenEffects::Effect::progress() const {
    return seconds > 0 ? std::min(float(Now().realSeconds() - start) / seconds, 1.0f) : 1;
}

ScreenEffects::Effect ScreenEffects::Started(float seconds) { return {Now().realSeconds(), seconds}; }

void ScreenEffects::Flash(const Color& color, float seconds) {
    flash_ = Started(seconds);
    flashColor_ = color;
}

void ScreenEffects::ComicFlash(float seconds) { comicFlash_ = Started(seconds); }

void ScreenEffects::Shockwave(glm::vec2 center, float seconds, float size) {
    shockwave_ = Started(seconds);
    shockwaveCenter_ = center;
    shockwaveSize_ = size;
}

void ScreenEffects::ChromaticAberration(float seconds) { aberration_ = Started(seconds); }

void ScreenEffects::Shake(float seconds, float speed, float size) {
    shake_ = Started(seconds);
    shakeSpeed_ = speed;
    shakeSize_ = size;
}

void ScreenEffects::SetBlur(float strength) { blur_ = strength; }
void ScreenEffects::SetVeil(const Color& color) { veil_ = color; }

void ScreenEffects::Clear() {
    flash_ = comicFlash_ = shockwave_ = aberration_ = shake_ = {};
    blur_ = 0;
    veil_ = transparent;
}

// ---- Drawing -----------------------------------------------------------------------------------------

bool ScreenEffects::ChangesPixels() const {
    return shockwave_.IsRunning() || aberration_.IsRunning() || blur_ > 0;
}

static void EnsureSize(std::unique_ptr<RenderTarget>& target, glm::ivec2 size) {
    if (!target || target->size() != size)
        target = std::make_unique<RenderTarget>(size);
}

// Only what changes pixels needs the picture as a texture.
Surface ScreenEffects::Begin(const Surface& screen) {
    if (!ChangesPixels()) {
        picture_.reset();
        return screen;
    }
    EnsureSize(picture_, screen.size);
    return {picture_->framebuffer(), screen.size};
}

// The picture is also a little larger while it shakes, so that its edges stay outside.
glm::mat4 ScreenEffects::shift() const {
    if (!shake_.IsRunning())
        return glm::mat4(1);
    const float passed = shake_.progress() * shake_.seconds;
    const float left = shake_.seconds - passed;
    const float strength = 0.05f * shakeSize_ * std::min({passed / 0.05f, left / 0.2f, 1.0f});
    const float time = passed * shakeSpeed_;
    const glm::vec2 offset {std::sin(time * 1.9f) * std::cos(time * 0.7f), std::sin(time * 2.3f + 1)};
    return glm::scale(glm::translate(glm::mat4(1), glm::vec3(offset * strength, 0)),
        glm::vec3(1 + strength, 1 + strength, 1));
}

void ScreenEffects::Finish(const Surface& screen) {
    if (picture_ && blur_ > 0)
        Blur(screen);
    if (picture_)
        Bend(screen);

    static Drawing& drawing = *new Drawing();
    drawing.BeginPixels(screen);
    DrawOver(drawing, screen.size);
    drawing.Finish();
}

// Separable Gaussian blur at a quarter of the size: sideways, then upward. Upscaling blurs it once more.
void ScreenEffects::Blur(const Surface& screen) {
    static const GlProgram& program = *new GlProgram(Shaders::fullVertex, Shaders::blurFragment);
    const glm::ivec2 size = glm::max(screen.size / 4, glm::ivec2(1));
    EnsureSize(halfBlurred_, size);
    EnsureSize(blurred_, size);
    const glm::vec2 stride = 0.004f * blur_ * glm::vec2(float(size.y) / float(size.x), 1);

    program.Use();
    UseTexture(program, "picture", 0, picture_->texture()->id());
    program.Set("stride", glm::vec2(stride.x, 0));
    FillPicture(program, halfBlurred_->framebuffer(), size);
    UseTexture(program, "picture", 0, halfBlurred_->texture()->id());
    program.Set("stride", glm::vec2(0, stride.y));
    FillPicture(program, blurred_->framebuffer(), size);
}

void ScreenEffects::Bend(const Surface& screen) {
    static const GlProgram& program = *new GlProgram(Shaders::fullVertex, Shaders::effectFragment);
    const float wave = shockwave_.progress();
    const float apart = aberration_.IsRunning() ? std::sin(aberration_.progress() * glm::pi<float>()) : 0;
    program.Use();
    UseTexture(program, "picture", 0, (blur_ > 0 ? blurred_ : picture_)->texture()->id());
    program.Set("aspect", float(screen.size.x) / float(screen.size.y));
    program.Set("wave",
        glm::vec4(shockwaveCenter_.x, 1 - shockwaveCenter_.y, wave * shockwaveSize_ / 2, 0.06f * (1 - wave)));
    program.Set("aberration", 0.012f * apart);
    FillPicture(program, screen.framebuffer, screen.size);
}

void ScreenEffects::DrawOver(Drawing& drawing, glm::vec2 size) const {
    const Rect all {{0, 0}, size};
    if (veil_.alpha > 0)
        drawing.DrawPicture(glm::mat4(1), all, {}, veil_);
    if (comicFlash_.IsRunning()) {
        constexpr int count = 48;
        const Color color = white.WithAlpha(1 - comicFlash_.progress());
        const float turn = std::floor(comicFlash_.progress() * 12) * 0.37f; // it jumps, as if drawn by hand
        for (int i = 0; i < count; ++i) {
            const float angle = (float(i) + turn) * glm::two_pi<float>() / count;
            const glm::vec2 direction {std::cos(angle), std::sin(angle)};
            const glm::vec2 tip =
                size * 0.5f + direction * size.y * (0.42f + 0.1f * std::sin(float(i) * 2.4f + turn));
            const glm::vec2 foot = size * 0.5f + direction * (size.x + size.y) * 0.5f;
            drawing.DrawLine({.start = glm::vec3(tip, 0),
                                 .end = glm::vec3(foot, 0),
                                 .startWidth = 0,
                                 .endWidth = size.y * 0.06f,
                                 .startColor = color,
                                 .endColor = color},
                {});
        }
    }
    if (flash_.IsRunning())
        drawing.DrawPicture(
            glm::mat4(1), all, {}, flashColor_.WithAlpha(flashColor_.alpha * (1 - flash_.progress())));
}
