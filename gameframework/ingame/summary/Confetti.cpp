#include "gameframework/ingame/summary/Confetti.h"

#include "engine/core/Time.h"
#include "engine/render/Drawing.h"
#include "engine/ui/Look.h"
#include "engine/ui/UIRectangle.h"

#include <glm/gtc/matrix_transform.hpp>

constexpr int pieceCount = 90;
constexpr float fadeDistance = 60;
constexpr float fallSeconds = 5;
constexpr float secondsUntilLast = 4; // in which the pieces begin to fall

void Confetti::OnEnabled() { startTime_ = Now().seconds(Clock::Unscaled); }

// A number from 0 to 1 that every piece has for itself.
static float Draw(int piece, int quality) {
    return glm::fract(std::sin(float(piece) * 12.9898f + float(quality) * 78.233f) * 43758.547f);
}

void Confetti::Draw(Drawing& drawing, const glm::mat4& transform) {
    static constexpr Color colors[] {Look::sun, Look::lime, white, Look::magenta};
    static constexpr glm::vec2 disc(26), bar(34, 19);
    const Rect area = rectangle().localArea().Grown(bar.x);
    const auto time = float(Now().seconds(Clock::Unscaled) - startTime_);
    for (int i = 0; i < pieceCount; ++i) {
        const float way = (time - secondsUntilLast * ::Draw(i, 0)) / fallSeconds;
        if (way < 0 || way > 1)
            continue;
        const float sway = std::sin(way * 9 + float(i)) * 40;
        const glm::vec3 middle(
            area.min.x + area.width() * ::Draw(i, 1) + sway, glm::mix(area.max.y, area.min.y, way), 0);
        const glm::vec2 nearestClearPoint = glm::clamp(glm::vec2(middle), clearArea.min, clearArea.max);
        const float distance = glm::distance(glm::vec2(middle), nearestClearPoint);
        const float opacity = clearArea.width() > 0 ? std::min(distance / fadeDistance, 1.0f) : 1;
        const float angle = (::Draw(i, 2) + way * (::Draw(i, 3) - 0.5f)) * 12;
        const glm::vec2 size = i % 3 == 0 ? disc : bar;
        drawing.DrawShape(glm::rotate(glm::translate(transform, middle), angle, {0, 0, 1}),
            Rect::FromCenter({0, 0}, size),
            {.color = colors[i % 4].WithAlpha(opacity), .cornerRadius = i % 3 == 0 ? disc.x : 6});
    }
}
