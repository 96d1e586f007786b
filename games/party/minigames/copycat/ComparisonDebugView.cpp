/*
 * Draws poses and scores side by side for tuning the comparison. AddTo builds the whole view once,
 * with the coach in the middle and a column for each player. ShowCoach then begins a round by
 * hiding the columns, and ShowPlayer fills and reveals them one at a time.
 */
#include "games/party/minigames/copycat/ComparisonDebugView.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/body/PoseVisualizer.h"
#include "games/party/kit/Bodies.h"
#include "pose/body/PoseNode.h"
#include "pose/comparison/PoseComparison.h"

#include <fmt/format.h>

#include <span>
#include <vector>

namespace Bomblin::CopyCat {

static PoseVisualizer& AddVisualizer(SceneObject& parent, glm::vec2 position) {
    SceneObject& object = AddObjectAt(parent, "Pose", position);
    UIRectangle::On(object).SetSize({0.5f, 0.7f});
    return object.Add<PoseVisualizer>([](PoseVisualizer& visualizer) { visualizer.invertY = true; });
}

static void Show(
    PoseVisualizer& visualizer, std::span<const float> confidences, std::span<const glm::vec2> positions) {
    // Both spans must hold at least Pose::nodeNumber items, since first does not allow a shorter
    // one. Further items are ignored.
    visualizer.SetPose(confidences.first<Pose::nodeNumber>(), positions.first<Pose::nodeNumber>());
}

ComparisonDebugView& ComparisonDebugView::AddTo(SceneObject& parent) {
    ComparisonDebugView& view = parent.Add("Debug").Add<ComparisonDebugView>();
    view.coach_ = AddVisualizer(view.object(), {0, 0.4f});
    for (const int playerIndex : bothPlayers) {
        const float side = SideOf(playerIndex);
        SceneObject& container = view.object().Add("Player");
        Label& scores = AddLabel(AddScreen(container, {.order = DrawOrder::hud}),
            {.text = "", .size = Look::smallText, .outline = 4, .place = Center({side * 800, 100})});
        // The detected pose stands on the outside and the aligned one nearer to the coach,
        // mirrored for the other player.
        view.columns_[playerIndex] = {container, AddVisualizer(container, {side * 1.4f, 0.4f}),
            AddVisualizer(container, {side * 0.8f, 0.4f}), scores};
    }
    return view;
}

void ComparisonDebugView::ShowCoach(const CoachPoseConfig& coach) const {
    // The weights take the place of confidences, so the drawing reflects how much each node
    // counts.
    Show(*coach_, coach.weights, coach.matchingNodePositions());
    for (const Column& column : columns_)
        column.container->SetActive(false);
}

void ComparisonDebugView::ShowPlayer(
    int playerIndex, const Pose& pose, const PoseComparison& comparison) const {
    // Splits the nodes into two lists in the same order, so that an index means the same node in
    // both.
    std::vector<float> confidences;
    std::vector<glm::vec2> positions;
    for (const PoseNode& node : pose.nodes) {
        confidences.push_back(node.confidence);
        positions.push_back(node.ToVector2());
    }

    const Column& column = columns_[playerIndex];
    column.container->SetActive(true);
    Show(*column.detected, confidences, positions);
    // The aligned positions have no confidences of their own and borrow those of the detected
    // nodes, which requires the same node order.
    Show(*column.matching, confidences, comparison.matchingNodePositions());
    // The overall score comes first, then a blank line and one similarity per line. The format
    // after the colon applies to each joined item.
    column.scores->SetText(fmt::format(
        "{:.5f}\n\n{:.4f}", comparison.overallScore(), fmt::join(comparison.componentSimilarities(), "\n")));
}

} // namespace Bomblin::CopyCat
