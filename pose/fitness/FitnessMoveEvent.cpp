#include "pose/fitness/FitnessMoveEvent.h"

#include "pose/body/PoseConfig.h"

#include <fmt/format.h>

static std::string_view TextOf(FitnessMoveEventType type) {
    switch (type) {
    case FitnessMoveEventType::NodeEvent:
        return "[Node]";
    case FitnessMoveEventType::MultiNodeEvent:
        return "[MultiNode]";
    case FitnessMoveEventType::TwoNodeOffsetEvent:
        return "[TwoNodeOff]";
    case FitnessMoveEventType::TwoNodeDistanceEvent:
        return "[TwoNodeDis]";
    }
    return "[Unknown]";
}

std::string FitnessMoveEvent::Description() const {
    std::vector<std::string_view> nodeNames;
    for (const int nodeIndex : nodeIndexes)
        nodeNames.push_back(PoseConfig::kPoseNodeShortNames.at(nodeIndex));
    const std::string nodes = type == FitnessMoveEventType::MultiNodeEvent
        ? fmt::format("{}-node", nodeIndexes.size())
        : fmt::format("{}", fmt::join(nodeNames, "-"));
    return fmt::format(
        "{}[{}] {} {} {:.2f} d={:.3f}", TextOf(type), id, nodes, directionText, amplitude, Duration());
}
