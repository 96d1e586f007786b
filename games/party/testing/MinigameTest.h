#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/testing/TestBackend.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Minigame.h"
#include "games/party/testing/TestPoseFeed.h"

#include <gtest/gtest.h>

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Bomblin {

// A minigame's real scene with two made-up players, who stand at x = -0.89 and 0.89 until the test moves
// them.
class MinigameTest : public testing::Test {
protected:
    MinigameTest();
    ~MinigameTest() override;

    void Load(const Minigame& minigame); // nothing has started yet: the test may change settings
    void Start();                        // until the game is played
    void Play(const Minigame& minigame); // both

    void Run(float seconds); // 60 frames a second
    int framesPerPose = 2;
    bool RunUntil(const std::function<bool()>& condition, float mostSeconds);
    void RunToTheEnd(); // of a game that is ending

    // As they are seen from the next pose on. Reset one, and that player has left.
    std::array<std::optional<BodyPoints>, playerCount> bodies;
    static BodyPoints Standing(float x);
    void PutHand(int playerIndex, CustomLabel::Key hand, glm::vec2 position);
    void MoveHand(int playerIndex, CustomLabel::Key hand, glm::vec2 position, float seconds); // evenly
    void PutNose(int playerIndex, glm::vec2 position);            // with the whole body
    void Resize(int playerIndex, float factor, float noseHeight); // to a child, or who stands far away

    PartyGameCore& core() const { return *Find<PartyGameCore>(); }
    std::array<int, playerCount> Scores() const { return core().scores(); }

    template <class T> static Ref<T> Find() { return ActiveScene().FindInChildren<T>(Search::InactiveToo); }
    template <class T> static std::vector<Ref<T>> FindAll() { return ActiveScene().FindAllInChildren<T>(); }

    TestWorld world;
    TestBackend backend;

private:
    void Step();

    int frame_ = 0;
};

// What the summary of a minigame logs when nothing was recorded.
bool IsAboutMissingRecording(const std::string& error);

} // namespace Bomblin
