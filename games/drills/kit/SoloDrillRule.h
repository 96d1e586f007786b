#pragma once

#include "gameframework/kit/hud/Hud.h"
#include "games/drills/kit/DrillRule.h"

// A drill for one player, who has a score, a clock and mostly a level. They appear when play begins.
class SoloDrillRule : public DrillRule {
public:
    // Set by the scene, if it wants others than the usual ones
    Template<PopScore> popScoreTemplate = Hud::FloatingScore();
    Template<ScoreController> scoreControllerTemplate = Hud::Score();
    Template<TimeController> timeControllerTemplate = Hud::Clock();
    Template<LevelController> levelControllerTemplate = Hud::Level();
    bool isBarFullAtTop = false; // else the highest level shows an empty one

protected:
    void CreateScoreAndClock(int seconds);
    void CreateLevel(int maxLevel, std::shared_ptr<AudioClip> upSound, std::shared_ptr<AudioClip> downSound);

    void AddScore(int points, const glm::vec3& place); // which float up from there

    // Rounds that are cleared lead to the next level, which pays its bonus; at the top, every round does.
    void HandleRoundCompletion(int roundsPerLevel);
    void HandleRoundFailure();
    float PauseAfterRound(float longest, float reductionPerLevel) const;

    Ref<ScoreController> scoreController_;
    Ref<TimeController> timeController_;
    Ref<LevelController> levelController_;
    int levelBonus_ = 0;

private:
    void HandleLevelCompletion();
    void ChangeLevel(int delta); // which begins without progress

    int clearedRounds_ = 0; // on this level
};
