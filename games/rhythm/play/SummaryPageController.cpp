/*
 * Shows the result of a play. Present keeps the info, fills in the texts and pictures that stand
 * still, and starts an animation that fades the page in, counts the numbers up and drops the
 * grade. The buttons only raise events, which the coordinator turns into a reload or a return.
 */
#include "games/rhythm/play/SummaryPageController.h"

#include "engine/async/TaskGroups.h"
#include "engine/async/Waits.h"
#include "engine/core/Names.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/text/NumberText.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/records/AllPlayerData.h"
#include "games/rhythm/records/GameStats.h"
#include "games/rhythm/ui/AnimationUtils.h"
#include "games/rhythm/ui/VibrationManager.h"

#include <optional>
#include <string>

namespace Rhythm {

static constexpr float fadeSeconds = 0.5f;
static constexpr float pauseSeconds = 0.2f;
static constexpr float countSeconds = 1;
static constexpr float scoreCountSeconds = 2;
static constexpr int silentScore = 10; // nothing to count
static constexpr float gradeDelay = 0.5f;
static constexpr float gradeSeconds = 0.5f;
static constexpr float gradeStartScale = 3;

// Shared by the counters and the high score, so that all numbers are grouped alike.
static std::string CountText(int count) { return GroupedText(std::int64_t(count)); }

void SummaryPageController::OnCreated() {
    retryButton->clicked.Subscribe(*this, [this] {
        VibrationManager::OnStartButtonClick();
        audioSource->PlayOnce(retryClickClip);
        RetryButtonPressed.Raise();
    });
    closeButton->clicked.Subscribe(*this, [this] {
        VibrationManager::OnCloseButtonClick();
        CloseButtonPressed.Raise();
    });
}

void SummaryPageController::Present(const EndGameInfo& info) {
    // A copy, because the animation still reads it after Present has returned.
    info_ = info;
    GoActive();
    UpdateSummaryInfo();
    // Hidden until AnimationGrade shows it, or the grade would be seen while the page fades in.
    gradeCanvasGroup->alpha = 0;
    Forget(PlaySummaryAnimation());
}

int SummaryPageController::GetHighScore() const {
    const std::optional<PlayRecord>& earlier = info_.bestPlayRecordBeforeGame;
    // Counts this play in, so a new best shows at once: 900 now against 700 before gives 900.
    // Without an earlier record the score is compared with 0.
    return std::max(info_.stats.score, earlier ? earlier->bestGameStats.score : 0);
}

void SummaryPageController::UpdateSummaryInfo() {
    const GameModeInfo& mode = *info_.gameModeInfo;
    pageTitleIcon->picture = mode.smallIcon;
    pageTitle->SetText(mode.gameModeName);
    ShowDecoration(mode.type);

    musicTitle->SetText(info_.musicInfo->musicName);
    musicSubtitle->SetText(info_.musicInfo->artistName);
    musicJacket->picture = info_.musicInfo->musicJacket;
    gradeValue->SetText(std::string(NameOf(info_.stats.grade)));
}

void SummaryPageController::ShowDecoration(GameModeType mode) {
    // Other modes leave both sets of decoration as they are.
    if (mode != GameModeType::Slash && mode != GameModeType::Catch)
        return;
    for (const Ref<SceneObject>& part : {backgroundSlash, backgroundDimSlash, bgAnimationSlash})
        if (part)
            part->SetActive(mode == GameModeType::Slash);
    for (const Ref<SceneObject>& part : {backgroundCatch, backgroundDimCatch, bgAnimationCatch})
        if (part)
            part->SetActive(mode == GameModeType::Catch);
}

Task<void> SummaryPageController::PlaySummaryAnimation() {
    co_await AnimationUtils::FadeIn(*summaryPageCanvasGroup, fadeSeconds);
    co_await Delay(pauseSeconds);

    const GameStats stats = info_.stats;
    highScoreValue->SetText(CountText(GetHighScore()));
    // A score of 10 stays silent, 11 plays the clip.
    if (stats.score > silentScore)
        audioSource->PlayOnce(scoreCountingClip);
    // These run side by side. The grade lands after 0.5 + 0.5 = 1 s, together with the end of the
    // three short counts, and the score goes on until 2 s.
    co_await All({AnimationGrade(),
        AnimationUtils::DOTextInt(*maxComboValue, 0, stats.maxCombo, countSeconds, CountText),
        AnimationUtils::DOTextInt(*scoreValue, 0, stats.score, scoreCountSeconds, CountText),
        AnimationUtils::DOTextInt(*hitValue, 0, stats.hit, countSeconds, CountText),
        AnimationUtils::DOTextInt(*missValue, 0, stats.miss, countSeconds, CountText)});
}

Task<void> SummaryPageController::AnimationGrade() {
    co_await Delay(gradeDelay);
    // Shown only after the delay, at the moment its sound and its drop begin.
    gradeCanvasGroup->alpha = 1;
    audioSource->PlayOnce(gradeClip);
    // With From, the given scale is where the tween starts: the grade shrinks from 3 to the scale
    // it has now, with a bounce at the end.
    co_await Animate(LocalScaleOf(gradeCanvasGroup->object()), glm::vec3(gradeStartScale),
        {.seconds = gradeSeconds, .easing = Easing::OutBounce, .to = TweenTo::From})
        ->Finished();
}

} // namespace Rhythm
