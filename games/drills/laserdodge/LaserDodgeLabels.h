#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

#include <fmt/format.h>

// Both show their number in the label on the same object.
namespace LaserDodge {

class LaserDodgeScoreboard : public Component {
public:
    void ScoreUpdated(int score) const { object().Find<Label>()->SetText(std::to_string(score)); }

protected:
    void OnCreated() override { ScoreUpdated(0); }
};

class LaserDodgeTimer : public Component {
public:
    void TimeChanged(int totalTime) const {
        object().Find<Label>()->SetText(fmt::format("{:02}:{:02}", totalTime / 60, totalTime % 60));
    }
};

} // namespace LaserDodge
