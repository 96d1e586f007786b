/*
 * Makes the signs that hang over the animals: bubbles with a jump count and the tick for a player
 * who is ready. Both are built on a signboard and pop up by growing from a smaller scale. A bubble
 * is made by its template, shifts a little at random when it starts, takes its text from outside,
 * and stays until it is unpinned, which starts its way out and its destruction together.
 */
#include "games/jump/skipnik/field/Signs.h"

#include "engine/core/Random.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/hud/PopUp.h"
#include "games/jump/skipnik/art/Meadow.h"

namespace JumpRope {

constexpr float bubbleHeight = 1.12f; // over an animal's feet
constexpr float bubbleFadeSeconds = 0.5f;

// The tween runs from 0.6 to the scale the object has now, so that scale must be set before the
// call.
static void PopUp(SceneObject& object) {
    Animate(LocalScaleOf(object), glm::vec3(0.6f),
        {.seconds = Look::targetInSeconds, .easing = Easing::OutBack, .to = TweenTo::From});
}

static CountingBubble& BuildBubble(SceneObject& object) {
    CountingBubble& bubble = object.Add<CountingBubble>();
    bubble.xOffsetSpan = 0.1f;
    bubble.colors.assign(std::begin(playerColors), std::end(playerColors));
    UIRectangle& body =
        AddGroup(AddSignboard(object, bubbleHeight), {.place = Center({}, {0, 0}), .name = "Bubble"});
    // One opacity on the group lets Unpin fade the pill, its text and the tail together.
    bubble.body = body.object().Add<GroupOpacity>();

    const auto addTail = [&](const Color& color, float size) {
        AddPanel(body,
            {.color = color, .cornerRadius = 4, .place = Center({0, -64}, glm::vec2(size)), .name = "Tail"})
            .transform()
            .SetLocalAngle(45);
    };
    // The tail is a square on its corner, drawn in two layers around the pill. The ink one goes in
    // before the pill; the white one comes after it and covers the pill's outline where the two
    // join. Sizes of 52 and 40 leave an ink edge of 6 on each side, equal to the pill's outline.
    addTail(Look::ink, 52);
    const Pill pill = AddPill(
        body, {.text = "0", .size = 100, .background = white, .height = 132, .inside = 50, .minWidth = 200});
    pill.surface->look.outline = 6;
    pill.surface->look.outlineColor = Look::ink;
    addTail(white, 40);
    bubble.label = pill.label;
    bubble.label->outline = 8;
    bubble.label->outlineColor = Look::ink;
    return bubble;
}

Template<CountingBubble> CountingBubble::StandardTemplate() { return {"CountingBubble", BuildBubble}; }

void CountingBubble::OnStart() {
    // Successive bubbles don't land on exactly the same spot. The object itself is shifted, while
    // the pop-up scales only the body.
    const glm::vec3 shift(Rng().Between(-xOffsetSpan, xOffsetSpan), Rng().Between(0, yOffsetMax), 0);
    transform().SetLocalPosition(transform().localPosition() + shift);
    if (body)
        PopUp(body->object());
}

void CountingBubble::SetText(const std::string& text, int playerIndex) {
    label->SetText(text);
    // A negative index becomes a huge unsigned number, so like one past the end it fails this test
    // and leaves the colour as it was.
    if (std::size_t(playerIndex) < colors.size())
        label->color = colors[std::size_t(playerIndex)];
}

void CountingBubble::Unpin() {
    const TweenOptions away {.seconds = bubbleFadeSeconds, .easing = Easing::OutCubic};
    if (body) {
        Animate(PropertyOf(*body, &GroupOpacity::alpha), 0,
            {.seconds = bubbleFadeSeconds, .easing = Easing::Linear});
        Animate(LocalScaleOf(body->object()), glm::vec3(0.5f), away);
    }
    // The float, the fade and the shrinking last as long as the delay before destruction, 0.5
    // seconds. A longer tween would be cut off. Without a body the object still moves away and
    // goes.
    Animate(LocalPositionOf(object()), transform().localPosition() + glm::vec3(-0.4f, 0.2f, 0.1f), away);
    object().DestroyAfter(bubbleFadeSeconds);
}

void ReadyMarker::Initialize(float height, bool isFirstPlayer) {
    constexpr float clearance = 0.3f;
    LineLayout& row = AddRow(AddSignboard(object(), height + clearance), {.spacing = 16, .name = "Ready"});
    AddLabel(row,
        {.text = isFirstPlayer ? "1P" : "2P",
            .size = Look::scoreText,
            .color = playerColors[isFirstPlayer ? 0 : 1],
            .outline = Look::textOutline});
    AddSign(AddPanel(row, {.color = Look::lime, .place = Center({}, glm::vec2(Look::roundButtonSize))}),
        {.sign = "check", .color = Look::ink});
    // Comes last, when the label and the tick are already in the row, so that they grow as one.
    PopUp(row.object());
}

} // namespace JumpRope
