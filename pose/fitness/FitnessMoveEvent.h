#pragma once

#include <string>
#include <string_view>
#include <vector>

enum class FitnessMoveEventType { NodeEvent, MultiNodeEvent, TwoNodeOffsetEvent, TwoNodeDistanceEvent };
enum class FitnessMoveEventDirection { Up, Down, Left, Right };
enum class FitnessMoveEventValueDirection { Increase, Decrease };

// A part of the body moved far enough in one direction, and stopped.
struct FitnessMoveEvent {
    FitnessMoveEventType type = FitnessMoveEventType::NodeEvent;
    int id = 0;                // given by the pool
    double startFrameTime = 0; // seconds
    double endFrameTime = 0;
    std::string tag;              // what it means to a move: "leftWristUp"
    double amplitude = 0;         // inches
    std::vector<int> nodeIndexes; // that moved
    std::string_view directionText;

    double Duration() const { return endFrameTime - startFrameTime; }
    std::string Description() const; // for the debug frame
};
