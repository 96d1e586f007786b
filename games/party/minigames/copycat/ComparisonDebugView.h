#pragma once

#include "engine/scene/SceneObject.h"
#include "games/party/art/PartyLook.h"
#include "games/party/core/Players.h"
#include "games/party/minigames/copycat/CopyCatRoundConfig.h"
#include "pose/body/Pose.h"

#include <array>

class Label;
class PoseComparison;
class PoseVisualizer;

namespace Bomblin::CopyCat {

// For developers: the coach's pose, and for each player the detected one, the aligned one and their scores.
class ComparisonDebugView : public Component {
public:
    static ComparisonDebugView& AddTo(SceneObject& parent);

    void ShowCoach(const CoachPoseConfig& coach) const; // and hides the last round
    void ShowPlayer(int playerIndex, const Pose& pose, const PoseComparison& comparison) const;

private:
    struct Column {
        Ref<SceneObject> container;
        Ref<PoseVisualizer> detected;
        Ref<PoseVisualizer> matching;
        Ref<Label> scores;
    };

    Ref<PoseVisualizer> coach_;
    std::array<Column, playerCount> columns_;
};

} // namespace Bomblin::CopyCat
