/*
 * Draws up to three stick figures below each other, with the scores beside them. OnCreated has to
 * build the figures and the text before the other methods can fill them. ShowCoach fills the top
 * figure, ShowResult the two below and the text, and HidePoses clears the figures away until they
 * are shown again.
 */
#include "games/drills/holeinawall/ComparisonDisplay.h"

#include "engine/render/components/TextRenderer.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/body/PoseVisualizer.h"
#include "games/drills/holeinawall/CoachPoseConfig.h"
#include "pose/body/Pose.h"
#include "pose/comparison/PoseComparison.h"

#include <fmt/format.h>

namespace Tarn::HoleInAWall {

// Both vectors need at least Pose::nodeNumber entries, as taking the first part of a shorter span
// is undefined.
static void Show(PoseVisualizer& visualizer, const std::vector<float>& confidences,
    const std::vector<glm::vec2>& positions) {
    visualizer.object().SetActive(true);
    visualizer.SetPose(
        std::span(confidences).first<Pose::nodeNumber>(), std::span(positions).first<Pose::nodeNumber>());
}

void ComparisonDisplay::OnCreated() {
    // The figures stand 0.5 apart and are 0.48 high, which leaves a gap of 0.02 between them.
    coachPoseVisualizer_ = AddVisualizer(1.35f);
    playerPoseVisualizer_ = AddVisualizer(0.85f);
    matchingPoseVisualizer_ = AddVisualizer(0.35f);
    scores_ = object().Add("Scores").Add<TextRenderer>();
    scores_->order = 10;
    scores_->paint.outline = 0.01f;
    scores_->transform().SetLocalPosition({-0.6f, 1, 0});
}

PoseVisualizer& ComparisonDisplay::AddVisualizer(float y) const {
    SceneObject& figure = object().Add("Pose");
    UIRectangle::On(figure).SetSize(glm::vec2(0.48f));
    figure.transform().SetLocalPosition({0, y, 0});
    // The positions shown here have y pointing down, like a detected pose, so the figure would
    // stand on its head without this.
    return figure.Add<PoseVisualizer>([](PoseVisualizer& visualizer) { visualizer.invertY = true; });
}

// The scores stay, so the last result can be read until the next one replaces it.
void ComparisonDisplay::HidePoses() const {
    for (const Ref<PoseVisualizer>& visualizer :
        {coachPoseVisualizer_, playerPoseVisualizer_, matchingPoseVisualizer_})
        visualizer->object().SetActive(false);
}

// The weights stand in for confidences, so the figure shows how much each node counts.
void ComparisonDisplay::ShowCoach(const CoachPoseConfig& config) const {
    Show(*coachPoseVisualizer_, config.weights, config.matchingNodePositions());
}

void ComparisonDisplay::ShowResult(const PoseComparison& comparison, const Pose& pose) const {
    // One line for each part, then a blank line and the overall score.
    scores_->text = fmt::format(
        "{:.4f}\n\n{:.5f}", fmt::join(comparison.componentSimilarities(), "\n"), comparison.overallScore());
    std::vector<float> confidences;
    std::vector<glm::vec2> positions;
    for (const PoseNode& node : pose.nodes) {
        confidences.push_back(node.confidence);
        positions.push_back(node.ToVector2());
    }
    Show(*playerPoseVisualizer_, confidences, positions);
    // The turned pose has the same nodes as the player's, so it shares their confidences.
    Show(*matchingPoseVisualizer_, confidences, comparison.matchingNodePositions());
}

} // namespace Tarn::HoleInAWall
