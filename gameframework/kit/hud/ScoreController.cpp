/*
 * Adds up score changes, tells listeners of them, and shows them on a scoreboard and as floating
 * numbers. UpdateScore changes the total first, then raises the events, then updates the board and
 * makes the pop-up. The record to beat comes separately, from an ARGameCore if the scene has one
 * at the start.
 */
#include "gameframework/kit/hud/ScoreController.h"

#include "engine/core/Rounding.h"
#include "engine/core/World.h"
#include "engine/input/Keys.h"
#include "foundation/configuration/Utils.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/hud/PopScore.h"
#include "gameframework/kit/hud/Scoreboard.h"

void ScoreController::OnStart() {
    if (!scoreboard && scoreboardTemplate)
        scoreboard = scoreboardTemplate.Instantiate(object());
    if (const Ref<ARGameCore> core = World::Current().scenes.root().FindInChildren<ARGameCore>())
        core->didFetchHighScore.Subscribe(
            *this, [this](float highScore) { UpdatePersonalRecord(highScore); });
}

void ScoreController::UpdatePersonalRecord(float highScore) { personalRecord_ = RoundHalfToEven(highScore); }

void ScoreController::OnFrame() {
    if (WentDown(Key::Return) && !Utils::isProduction())
        UpdateScore(500);
}

void ScoreController::UpdateScore(int scoreDelta, const std::optional<PopScoreConfig>& config) {
    // Keeps the old total, by which ShowScore tells whether the record is passed just now.
    previousScore_ = std::exchange(score, score + scoreDelta);
    onScoreUpdated.Publish(scoreDelta);
    scoreUpdated.Raise(score, scoreDelta);
    if (scoreboard)
        ShowScore(scoreDelta);
    if (config && config->popScoreTemplate) {
        PopScore& pop = config->popScoreTemplate.InstantiateAt(config->position);
        pop.score = config->displayScore;
        pop.overrideColor = config->overrideColor;
    }
}

void ScoreController::ShowScore(int scoreDelta) {
    // With a record of 1000, going from 900 to 1100 plays the record animation, and going on to
    // 1200 only animates the label. A record of 0 counts as none.
    const bool isRecord = personalRecord_ > 0 && scoreDelta > 0 && score > personalRecord_;
    if (isRecord && previousScore_ <= personalRecord_)
        scoreboard->PlayBreakRecordAnimation();
    scoreboard->UpdateScore(std::to_string(score), isRecord);
}
