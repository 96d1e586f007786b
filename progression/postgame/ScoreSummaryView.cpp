#include "progression/postgame/ScoreSummaryView.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"

#include <fmt/format.h>

namespace RewardSystem {

static constexpr double tickSeconds = 0.08;
static constexpr int tickSoundCount = 5; // each a step higher

void ScoreSummaryView::OnStart() {
    if (countUpSeconds <= 0)
        return scoreValueLabel->SetText(std::to_string(gameResult.score));
    ShowScore(0);
    const auto shown = PropertyOf(
        *this, [this] { return shownScore_; }, [this](int score) { ShowScore(score); });
    Animate(shown, gameResult.score,
        {.seconds = countUpSeconds, .whenDone = [] { PlaySound(Sound("score-counted")); }});
}

void ScoreSummaryView::ShowScore(int score) {
    if (score > shownScore_ && Now().gameSeconds() >= nextTickSeconds_) {
        const int step = 1 + int(float(score) / float(gameResult.score) * (tickSoundCount - 1));
        PlaySound(Sound(fmt::format("score-count-{}", step)));
        nextTickSeconds_ = Now().gameSeconds() + tickSeconds;
    }
    shownScore_ = score;
    scoreValueLabel->SetText(std::to_string(score));
}

} // namespace RewardSystem
