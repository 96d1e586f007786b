/*
 * Start empties the ring from full to nothing at an even pace, and ShowGo then recolours the disc
 * and swells the whole object; Start also undoes what an earlier ShowGo left, so the pair can run
 * again.
 */
#include "gameframework/ingame/setup/CountdownDisc.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Look.h"
#include "engine/ui/ShapeImage.h"

void CountdownDisc::Start(float seconds) {
    object().SetActive(true);
    isShowingGo_ = false;
    transform().SetLocalScale(glm::vec3(1));
    disc->color = Look::sun;
    ring->fillAmount = 1;
    Animate(PropertyOf(*ring, &ShapeImage::fillAmount), 0, {.seconds = seconds, .easing = Easing::Linear});
}

// The word is wider than a number.
void CountdownDisc::ShowGo() {
    isShowingGo_ = true;
    disc->color = Look::lime;
    Animate(LocalScaleOf(object()), glm::vec3(1.35f), {.seconds = 0.3f, .easing = Easing::OutBack});
}
