#pragma once

#include "foundation/catalogue/GameId.h"

#include <memory>

// What a game that has ended says to the rewards.

struct BaseGameResult {
    virtual ~BaseGameResult() = default;

    // Whether the player reached an end, which a quick one does without moving much.
    virtual bool HasFinishedRun() const { return false; }
};

struct ScoreGameResult : BaseGameResult {
    explicit ScoreGameResult(int endScore) : score(endScore) {}

    int score = 0;
};

struct BunnyHopGameResult : BaseGameResult {
    int score = 0;
    float duration = 0; // seconds of play
    float stars = 0;
    int fruits = 0;

    bool HasFinishedRun() const override { return stars > 0; }
};

struct PostGameSummary {
    GameId gameId = GameId::CrossTraining;
    int activityPointsToGain = 0;
    std::shared_ptr<BaseGameResult> gameResult;
};
