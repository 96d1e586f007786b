#pragma once

#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <vector>

class GameSetupViewModel;
class PoseDetection;

// On the label with the tips of a set-up: says what the players should do next. It is one thing at a time,
// for one of them, and it doesn't change with every step they take.
class SetupHint : public Component {
public:
    void Follow(const std::shared_ptr<GameSetupViewModel>& model);

private:
    void HandlePoseDetection(const GameSetupViewModel& model, const PoseDetection& detection);
    void Show(const std::string& key);

    std::vector<bool> passing_; // by player, in the present detection
    std::string wantedKey_;     // of the text that would be right
    double wantedSince_ = 0;    // in game time
    std::string shownKey_;
    Lifetime following_;
};
