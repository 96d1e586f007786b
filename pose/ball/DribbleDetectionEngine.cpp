/*
 * Keeps at most one unfinished dribble for each ball flow and announces it when it is done.
 * Process hands each flow to TryToGetDribbleFromBallFlow, whose result is a new dribble if none
 * was pending and a finished one otherwise. The last finished dribble stays for the debug output.
 */
#include "pose/ball/DribbleDetectionEngine.h"

#include "pose/ball/DribbleDetectionUtils.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/drawing/Colors.h"

#include <fmt/format.h>
#include <opencv2/imgproc.hpp>

using namespace DribbleDetectionUtils;

// The configuration is copied, so later changes to the caller's don't reach this engine.
DribbleDetectionEngine::DribbleDetectionEngine(const DribbleDetectionConfig* config)
    : config_(config ? *config : DribbleDetectionConfig {.shouldIgnoreKneeHeight = false}) {}

void DribbleDetectionEngine::Process(const ObjectFlows& ballFlowById, double frameTime) {
    for (const auto& [flowId, flow] : ballFlowById) {
        const auto incomplete = incompleteDribbleByFlowId_.find(flowId);
        const bool isNew = incomplete == incompleteDribbleByFlowId_.end();
        // The pending dribble is passed by pointer and grows in place; an empty result therefore
        // means either no bounce yet or still rising.
        std::optional<Dribble> dribble =
            TryToGetDribbleFromBallFlow(*flow, isNew ? nullptr : &incomplete->second, frameTime,
                nextDribbleId_, config_.reverseLeftRight, config_.shouldIgnoreKneeHeight);
        if (!dribble)
            continue;
        if (isNew) {
            incompleteDribbleByFlowId_.emplace(flowId, std::move(*dribble));
        } else {
            // Its content has been moved into the result, so the entry must go. That also lets the
            // flow's next bounce start a new dribble.
            incompleteDribbleByFlowId_.erase(incomplete);
            lastDribble_ = std::move(dribble);
            ++dribbleCount_;
            captureDribble.Raise(*lastDribble_);
        }
    }
    // When a flow is gone, its pending dribble is dropped without an event.
    std::erase_if(
        incompleteDribbleByFlowId_, [&](const auto& entry) { return !ballFlowById.contains(entry.first); });
}

void DribbleDetectionEngine::DrawOnDebugFrame(cv::Mat& debugFrame) const {
    if (!lastDribble_)
        return;
    const std::vector<ObjectFlowItem>& items = lastDribble_->items;
    for (std::size_t i = 1; i < items.size(); ++i)
        cv::line(debugFrame, OpenCVUtils::Center(items[i - 1].detection.rect),
            OpenCVUtils::Center(items[i].detection.rect), Colors::orange2Color);
}

std::vector<std::string> DribbleDetectionEngine::DebugLines() const {
    return {fmt::format("dribble: [{}] {}", dribbleCount_,
        lastDribble_ ? DribbleTypeExtension::ToDebugString(lastDribble_->type) : "None")};
}
