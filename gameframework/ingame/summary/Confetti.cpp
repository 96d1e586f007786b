/*
 * Works out each piece's place, angle and opacity from its number and the time since the element
 * was enabled, so nothing about a piece is kept between frames. Enabling it again lets the pieces
 * fall anew, and 9 seconds after that none is drawn any more.
 */
#include "gameframework/ingame/summary/Confetti.h"

#include "engine/core/Time.h"
#include "engine/render/Drawing.h"
#include "engine/ui/Look.h"

#include <glm/gtc/matrix_transform.hpp>

constexpr int pieceCount = 90;
constexpr float fadeDistance = 60;
constexpr float fallSeconds = 5;
constexpr float secondsUntilLast = 4; // in which the pieces begin to fall

void Confetti::OnEnabled() { startTime_ = Now().seconds(Clock::Unscaled); }

// A number from 0 to 1 that every piece has for itself.
static float Draw(int piece, int quality) {
    // The same arguments give the same number, so a piece keeps its delay, column and spin.
    return glm::fract(std::sin(float(piece) * 12.9898f + float(quality) * 78.233f) * 43758.547f);
}

static float OpacityBeside(const Rect& area, glm::vec2 point) {
    if (area.width() == 0)
        return 1;
    // 0 inside the area, 0.5 at 30 from its edge and 1 from 60 on.
    return std::min(glm::distance(point, glm::clamp(point, area.min, area.max)) / fadeDistance, 1.0f);
}

void Confetti::Draw(Drawing& drawing, const glm::mat4& transform) {
    static constexpr Color colors[] {Look::sun, Look::lime, white, Look::magenta};
    static constexpr glm::vec2 disc(26), bar(34, 19);
    // Grown, so that pieces come and go beyond the edges.
    const Rect area = rectangle().localArea().Grown(bar.x);
    const Rect titleArea = title ? Rect::FromCenter(title->anchoredPosition(), title->size()) : Rect();
    const auto time = float(Now().seconds(Clock::Unscaled) - startTime_);
    for (int i = 0; i < pieceCount; ++i) {
        // A piece that drew 0.5 sets out after 2 s and is halfway down at 4.5 s.
        const float way = (time - secondsUntilLast * ::Draw(i, 0)) / fallSeconds;
        if (way < 0 || way > 1)
            continue;
        const float sway = std::sin(way * 9 + float(i)) * 40;
        const glm::vec3 middle(
            area.min.x + area.width() * ::Draw(i, 1) + sway, glm::mix(area.max.y, area.min.y, way), 0);
        const float opacity = std::min(OpacityBeside(clearArea, middle), OpacityBeside(titleArea, middle));
        const float angle = (::Draw(i, 2) + way * (::Draw(i, 3) - 0.5f)) * 12;
        const glm::vec2 size = i % 3 == 0 ? disc : bar;
        drawing.DrawShape(glm::rotate(glm::translate(transform, middle), angle, {0, 0, 1}),
            Rect::FromCenter({0, 0}, size),
            {.color = colors[i % 4].WithAlpha(opacity), .cornerRadius = i % 3 == 0 ? disc.x : 6});
    }
}
