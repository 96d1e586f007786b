/*
 * Draws a ring with rays that grows and fades within Look::burstSeconds, and plays the sound of
 * the hit. The template puts the audio source and the burst on one object, and whoever makes it
 * calls PlaySound. OnStart notes the time for Draw and sets the end of the object, which depends
 * on longestSound and not on the drawing, so that the sound can ring out.
 */
#include "games/drills/targets/HitBurst.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/motion/Easing.h"
#include "engine/render/Drawing.h"
#include "engine/ui/Look.h"

namespace {

constexpr int burstOrder = 1; // below its score
// The audio source goes with the object after these seconds, so a longer clip would be cut off.
constexpr float longestSound = 3;
constexpr int rayCount = 12;

// All sizes are shares of the whole burst.
constexpr float ringSize = 0.5f;
constexpr float ringWidth = 0.045f;

void DrawRing(Drawing& drawing, const glm::mat4& transform, const Color& ringColor) {
    // The transform scales the ring, so its casing is turned into a share of the burst. DrawRays
    // works in world space and divides by pixelsPerUnit instead.
    const float casing = Look::casing / Look::burstSize;
    const auto draw = [&](float grown, const Color& color) {
        drawing.DrawShape(transform, Rect::FromCenter(glm::vec2(0), glm::vec2(ringSize + grown)),
            {.kind = ShapeKind::Arc, .color = color, .thickness = ringWidth + grown});
    };
    // The larger and thicker ink ring goes first; its edge stays visible around the coloured one.
    draw(2 * casing, Look::ink);
    draw(0, ringColor);
}

// Long ones in the colour of the target, short white ones in between.
void DrawRays(Drawing& drawing, const glm::mat4& transform, const Color& longColor) {
    for (int i = 0; i < rayCount; ++i) {
        const float angle = glm::radians(360.0f * float(i) / rayCount);
        // Angle 0 points up, and the rays go round clockwise in steps of 30 degrees. The last 0
        // keeps the direction free of the transform's translation.
        const glm::vec4 direction(std::sin(angle), std::cos(angle), 0, 0);
        const bool isLong = i % 2 == 0;
        const glm::vec4 origin(0, 0, 0, 1);
        // The line is drawn in world units, so its width needs the scale, read here from the x
        // axis.
        const float width = (isLong ? 0.045f : 0.03f) * glm::length(glm::vec3(transform[0]));
        const Color& color = isLong ? longColor : white;
        drawing.DrawLine({.start = transform * (origin + direction * (isLong ? 0.3f : 0.32f)),
                             .end = transform * (origin + direction * (isLong ? 0.48f : 0.42f)),
                             .startWidth = width,
                             .endWidth = width,
                             .startColor = color,
                             .endColor = color},
            {.casing = Look::casing / Look::pixelsPerUnit, .casingColor = Look::ink});
    }
}

} // namespace

float HitBurst::PitchOfStreak(int streak) {
    static constexpr std::array semitones {0, 2, 4, 7, 9, 12, 14, 16};
    // Streaks from 7 on stay at the last step. A streak of 0 gives the factor 1, 5 gives 12
    // semitones and so 2, and 9 gives 16 semitones, about 2.52.
    const std::size_t step = std::min<std::size_t>(std::size_t(streak), semitones.size() - 1);
    return std::exp2(float(semitones[step]) / 12);
}

void HitBurst::OnStart() {
    start_ = Now().gameSeconds();
    object().DestroyAfter(longestSound);
}

void HitBurst::PlaySound(std::shared_ptr<AudioClip> clip, float pitch) {
    audioSource->SetPitch(pitch);
    audioSource->PlayOnce(std::move(clip));
}

void HitBurst::Draw(Drawing& drawing) {
    const float time = float(Now().gameSeconds() - start_) / Look::burstSeconds;
    if (time >= 1)
        return;
    // Most of the growth comes early and most of the fading late: halfway through, the burst has
    // about 94 % of its size and still 87.5 % of its opacity.
    const float size =
        Look::burstSize / Look::pixelsPerUnit * glm::mix(0.5f, 1.f, Ease(Easing::OutCubic, time));
    const glm::mat4 worldTransform = glm::scale(transform().worldMatrix(), glm::vec3(size));
    const Drawing::Opacity opacity(drawing, 1 - Ease(Easing::InCubic, time));
    DrawRays(drawing, worldTransform, color);
    DrawRing(drawing, worldTransform, color);
}

Template<HitBurst> HitBurstTemplate() {
    return {"HitBurst", [](SceneObject& object) -> HitBurst& {
                AudioSource& audioSource = object.Add<AudioSource>();
                return object.Add<HitBurst>([&](HitBurst& burst) {
                    burst.order = burstOrder;
                    burst.audioSource = audioSource;
                });
            }};
}
