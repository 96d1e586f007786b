/*
 * Lets an object show its content, rise, and destroy itself when the rise ends. Show runs first,
 * so a fade works on the colours it has set.
 */
#include "gameframework/kit/hud/PopUp.h"

#include "engine/motion/Tween.h"
#include "engine/render/components/TextRenderer.h"

constexpr float seconds = 2;
constexpr float risingWay = 0.3f;
constexpr float fadeSeconds = 0.4f;
constexpr float secondsToRead = 0.6f; // by then it has nearly arrived

void PopUp::OnStart() {
    Show();
    // The rise is cut to the room below highest: from y = 1.9 with highest at 2 it is 0.1, and
    // from above that it is 0.
    Animate(LocalPositionOf(object()), {0, std::clamp(highest - transform().position().y, 0.f, risingWay), 0},
        {.seconds = seconds, .easing = Easing::OutCubic, .to = TweenTo::Change, .whenDone = [this] {
             object().Destroy();
         }});
    if (fades)
        FadeOut();
}

void PopUp::FadeOut() {
    TextRenderer& text = *object().FindInChildren<TextRenderer>();
    const auto opacity = PropertyOf(
        text, [&text] { return text.paint.color.alpha; },
        [&text](float alpha) { text.paint.color.alpha = text.paint.outlineColor.alpha = alpha; });
    // Over after 1 second, well before the object goes at 2.
    Animate(opacity, 0, {.seconds = fadeSeconds, .delay = secondsToRead});
}
