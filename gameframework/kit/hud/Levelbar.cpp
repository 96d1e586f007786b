/*
 * Shows progress as the fill of an image, with an optional flash before the new value appears.
 * SetLevelProgress stores the value first, and the end of a flash reads it from progress_, so the
 * latest one set is shown. SetLevel only stores the fill colour, so it has to come before the
 * progress that should use it.
 */
#include "gameframework/kit/hud/Levelbar.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"

constexpr int flashLoops = 6;
constexpr float flashLoopSeconds = 0.1f;
constexpr float popScoreWay = 0.3f;
constexpr Color levelDownColor {0.5f, 0, 0, 1};
constexpr float leastProgressShown = 0.05f; // less would be a dot

void Levelbar::OnStart() {
    if (canvas)
        canvas->camera = Camera::Main();
}

void Levelbar::SetLevel(int level, const Color& fillColor) {
    levelLabel->SetText("LV" + std::to_string(level));
    fillColor_ = fillColor;
}

void Levelbar::SetMaxLevelState() { levelLabel->SetText("MAX"); }

void Levelbar::SetLevelProgress(float progress, bool positiveAnimation, bool negativeAnimation) {
    progress_ = progress;
    // The positive colour wins if both flags are set. A call without either during a flash only
    // stores its value, which appears when the flash is over.
    if (positiveAnimation || negativeAnimation)
        Forget(ShowProgressAfter(FlashProgress(flashLoops, positiveAnimation ? white : levelDownColor)));
    else if (!flash_ || !flash_->IsRunning())
        ShowProgress();
}

Task<void> Levelbar::ShowProgressAfter(Task<void> flash) {
    co_await flash;
    ShowProgress();
}

void Levelbar::ShowProgress() {
    fillImage->fillAmount = progress_;
    fillImage->color = progress_ > leastProgressShown ? fillColor_ : transparent;
}

Task<void> Levelbar::FlashProgress(int loopTimes, Color baseColor) {
    // A flash that is still running is shared and not restarted, so it keeps the loops and colour
    // of its first caller.
    if (!flash_ || !flash_->IsRunning())
        flash_ = Flash(loopTimes, baseColor);
    return *flash_;
}

Task<void> Levelbar::Flash(int loopTimes, Color baseColor) {
    fillImage->fillAmount = 1;
    fillImage->color = baseColor.WithAlpha(0);
    const auto tween = Animate(AlphaOf(*fillImage), baseColor.alpha,
        {.seconds = flashLoopSeconds, .loops = loopTimes, .loop = Loop::BackAndForth});
    co_await Outcome(tween->Finished());
}

void Levelbar::PlaySound(const std::shared_ptr<AudioClip>& clip) { audioSource->PlayOnce(clip); }

glm::vec3 Levelbar::PopScorePlace() const {
    const std::array<glm::vec3, 4> corners = UIRectangle::On(object()).worldCorners();
    // Halfway between the first and last corner, then 0.3 lower: corners at y = 1 give a place at
    // y = 0.7.
    const glm::vec3 foot = (corners.front() + corners.back()) / 2.0f;
    return {foot.x, foot.y - popScoreWay, 0};
}
