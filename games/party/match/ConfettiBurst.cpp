#include "games/party/match/ConfettiBurst.h"

#include "engine/core/Random.h"
#include "engine/core/Rect.h"
#include "engine/ui/Look.h"
#include "games/party/art/PartyLook.h"

#include <glm/gtc/matrix_transform.hpp>

#include <array>
#include <cmath>

namespace Bomblin::Landing {

constexpr int pieceCount = 60;
constexpr float drag = 4;        // a second
constexpr float fallSpeed = 190; // pixels a second

// Each piece is slowed by the air in proportion to its speed, so its place follows from the time alone.
void ConfettiBurst::Draw(Drawing& drawing, const glm::mat4& transform) {
    constexpr std::array colors {Look::sun, white, Look::lime, PartyColors::water};
    const auto seconds = float(Now().gameSeconds() - startTime_);
    const float way = 1 - std::exp(-drag * seconds);
    Random pieces(1); // the same ones in every frame
    for (int i = 0; i < pieceCount; ++i) {
        const glm::vec2 reach(side * pieces.Between(60, 680), pieces.Between(150, 900));
        const float angle = pieces.Between(0, 3) + pieces.Between(-6, 6) * seconds;
        const glm::vec2 position = way * reach + glm::vec2(20 * std::sin(angle), -fallSpeed * seconds);
        drawing.DrawShape(glm::rotate(glm::translate(transform, {position, 0}), angle, {0, 0, 1}),
            Rect::FromCenter({0, 0}, {28, 16}), {.color = colors[i % colors.size()], .cornerRadius = 4});
    }
}

} // namespace Bomblin::Landing
