/*
 * Turns a movement event into one line of text for debugging. Description joins the kind, the id
 * and the duration with a middle part from TextOfMovement, which looks at the type first and then
 * reads only the fields that belong to it. The other functions turn enum values into words. Values
 * without a case of their own still give a result, so describing an odd event doesn't fail.
 */
#include "pose/fitness/FitnessMoveEvent.h"

#include "engine/core/Names.h"
#include "pose/body/PoseConfig.h"

#include <fmt/format.h>

std::string_view FitnessMoveEvent::FitnessMoveEventTypeToString(FitnessMoveEventType type) {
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
    // With no default above, a compiler can warn when a new type has no case here.
    return "[Unknown]";
}

std::string_view FitnessMoveEvent::EventDirectionToString(FitnessMoveEventDirection direction) {
    const std::string_view name = NameOf(direction);
    return name.empty() ? "Unknown" : name;
}

std::string_view FitnessMoveEvent::EventValueDirectionToString(FitnessMoveEventValueDirection direction) {
    switch (direction) {
    case FitnessMoveEventValueDirection::Increase:
        return "Up";
    case FitnessMoveEventValueDirection::Decrease:
        return "Down";
    }
    return "Unknown";
}

static std::string TextOfPair(int nodeIndex1, int nodeIndex2) {
    const auto& names = PoseConfig::kPoseNodeShortNames;
    return fmt::format("{}-{}", names.at(nodeIndex1), names.at(nodeIndex2));
}

static std::string TextOfMovement(const FitnessMoveEvent& event) {
    const auto join = [](std::string_view nodes, std::string_view direction, double amplitude) {
        // The leading space belongs to this part, so an event of unknown type, which has no such
        // part, leaves no double space before "d=".
        return fmt::format(" {} {} {:.2f}", nodes, direction, amplitude);
    };
    switch (event.type) {
    case FitnessMoveEventType::NodeEvent:
        return join(PoseConfig::kPoseNodeShortNames.at(event.nodeEventNodeIndex),
            event.EventDirectionToString(event.nodeEventDirection), event.nodeEventAmplitude);
    case FitnessMoveEventType::MultiNodeEvent:
        // The temporary string lives until join has returned, so a view of it may be passed.
        return join(fmt::format("{}-node", event.multiNodeEventNodeIndexes.size()),
            event.EventDirectionToString(event.multiNodeEventDirection), event.multiNodeEventAmplitude);
    case FitnessMoveEventType::TwoNodeOffsetEvent:
        return join(TextOfPair(event.twoNodeOffsetEventNodeIndex1, event.twoNodeOffsetEventNodeIndex2),
            event.EventDirectionToString(event.twoNodeOffsetEventDirection),
            event.twoNodeOffsetEventAmplitude);
    case FitnessMoveEventType::TwoNodeDistanceEvent:
        return join(TextOfPair(event.twoNodeDistanceEventNodeIndex1, event.twoNodeDistanceEventNodeIndex2),
            event.EventValueDirectionToString(event.twoNodeDistanceEventDirection),
            event.twoNodeDistanceEventAmplitude);
    }
    return {};
}

// Gives for example "[Node][1] LWR Up 7.50 d=0.400", with the amplitude in inches and the duration
// in seconds.
std::string FitnessMoveEvent::Description() const {
    return fmt::format(
        "{}[{}]{} d={:.3f}", FitnessMoveEventTypeToString(type), id, TextOfMovement(*this), Duration());
}
