/*
 * Puts the last change of a score on a label and lets it float up until it removes itself.
 * StandardTemplate builds the label; Show fills it, looks for a free place with IsTaken and starts
 * the rise. The start that Show stores in start_ is what later texts are checked against.
 */
#include "games/party/scores/JambooScoreChange.h"

#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/render/Color.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/ui/Look.h"
#include "games/party/art/PartyLook.h"
#include "games/party/core/Players.h"
#include "games/party/scores/PointsScore.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <string>

namespace Bomblin {

constexpr float rise = 0.3f;
constexpr float heightAbovePlace = 0.25f;
constexpr float leastMargin = 0.3f;   // to the sides of the picture
constexpr float highestStart = 1.56f; // from which all of it stays in the picture
constexpr float highestStartBelowHud = 1.2f;
constexpr float clockReach = 0.55f; // from the middle to where the text is free of the clock
constexpr glm::vec2 textSize(0.4f, 0.2f);
constexpr float lineHeight = 0.21f;

Template<JambooScoreChange> JambooScoreChange::StandardTemplate() {
    return {"ScoreChange", [](SceneObject& object) -> JambooScoreChange& {
                TextRenderer& text = object.Add("Label").Add<TextRenderer>();
                text.transform().SetLocalPosition({0, heightAbovePlace, 0});
                text.order = DrawOrder::scores;
                text.style.size = Look::popScoreText / pixelsPerUnit;
                text.paint.outline = Look::textOutline / pixelsPerUnit;
                JambooScoreChange& change = object.Add<JambooScoreChange>();
                change.scoreLabel = text;
                return change;
            }};
}

bool JambooScoreChange::IsTaken(glm::vec2 start) const {
    return std::ranges::any_of(
        ActiveScene().FindAllInChildren<JambooScoreChange>(), [&](const Ref<JambooScoreChange>& other) {
            const float top = other->scoreLabel->transform().position().y; // up to where it has risen
            return &*other != this && std::abs(other->start_.x - start.x) < textSize.x
                && start.y > other->start_.y - textSize.y && start.y < top + textSize.y;
        });
}

void JambooScoreChange::Show(const IScoreType& currentScoreState) {
    const std::optional<std::string> text = currentScoreState.GetDisplayStringForChanged();
    const std::optional<Color> color = currentScoreState.GetColorForScoreChanged();
    // Both are empty after a change of 0; the instance was made already, so it has to go.
    if (!text || !color) {
        object().Destroy();
        return;
    }

    scoreLabel->text = *text;
    scoreLabel->paint.color = *color;
    scoreLabel->paint.outlineColor = *color == PointsScore::playerOneColor ? Look::ink : white;

    glm::vec3 position = scoreLabel->transform().position();
    position.x = std::clamp(position.x, leastMargin - worldWidth / 2, worldWidth / 2 - leastMargin);
    const float aside = std::abs(position.x);
    // At 0.8 from the middle with scoreReach 1 a text may start at 1.56, at 0.3 or 1.2 no higher
    // than 1.2.
    const bool isBelowHud = aside < clockReach || aside > scoreReach;
    position.y = std::min(position.y, isBelowHud ? highestStartBelowHud : highestStart);
    start_ = position;
    while (IsTaken(start_))
        start_.y -= lineHeight;
    // Moves the label alone; the animation then lifts the object, and the label with it.
    scoreLabel->transform().SetPosition({start_, position.z});

    Animate(LocalPositionOf(object()), {0, rise, 0},
        {.seconds = Look::popScoreSeconds,
            .easing = Easing::OutCubic,
            .to = TweenTo::Change,
            .whenDone = [this] { object().Destroy(); }});
}

} // namespace Bomblin
