/*
 * Writes a score into a label, and stresses it by punching the scale of the label or the
 * background. Each of the two keeps its own last tween, so they can overlap without ending each
 * other.
 */
#include "gameframework/kit/hud/Scoreboard.h"

#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"

void Scoreboard::OnStart() {
    if (canvas)
        canvas->camera = Camera::Main();
}

static void PunchScale(std::shared_ptr<Tween>& last, SceneObject& object, glm::vec3 size) {
    // The punch is relative to the scale at its start. Begun in the middle of another, it would
    // take a stretched scale as its base, and the object would not return to its size.
    if (last)
        last->Complete(); // the scale is what it was
    last = Animate(LocalScaleOf(object), size,
        {.seconds = Look::scorePunchSeconds,
            .easing = Punch(Look::scorePunchSeconds),
            .to = TweenTo::Change});
}

void Scoreboard::UpdateScore(const std::string& score, bool animated) {
    scoreLabel->SetText(score);
    if (animated)
        PunchScale(labelPunch_, scoreLabel->object(), glm::vec3(0.5f));
}

void Scoreboard::UpdateScoreAndBackgroundColor(const std::string& score, const Color& backgroundColor) {
    UpdateScore(score, false);
    background->color = backgroundColor;
}

void Scoreboard::PlayBreakRecordAnimation() {
    background->color = Look::record;
    scoreLabel->color = white;
    PunchScale(backgroundPunch_, background->object(), 1.75f * background->transform().localScale());
}
