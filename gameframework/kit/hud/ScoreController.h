#pragma once

#include "engine/async/Event.h"
#include "engine/render/Color.h"
#include "engine/scene/Template.h"
#include "foundation/session/PointSources.h"

#include <glm/glm.hpp>

#include <optional>

class PopScore;
class Scoreboard;

// Keeps the score of a game and shows it. Its object is tagged "ScoreController": that is how the session
// finds the score in the end.
class ScoreController : public ScoreSource { // with `onScoreUpdated`
public:
    // A number that floats up from where something happened.
    struct PopScoreConfig {
        Template<PopScore> popScoreTemplate;
        int displayScore = 0;
        glm::vec3 position {0};
        std::optional<Color> overrideColor;
    };

    int score = 0;                // may go below 0
    Event<int, int> scoreUpdated; // the score, and how much it has changed

    void UpdateScore(int scoreDelta, const std::optional<PopScoreConfig>& config = {});

    // The player's best score so far: passing it is celebrated.
    void UpdatePersonalRecord(float highScore);

    // Set by the scene, one of them or none
    Ref<Scoreboard> scoreboard;
    Template<Scoreboard> scoreboardTemplate;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void ShowScore(int scoreDelta);

    int previousScore_ = 0;
    int personalRecord_ = 0;
};
