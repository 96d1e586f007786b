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
    std::string tag; // what it means to a move: "leftWristUp"

    // What moved, where to, and how many inches. Each type has fields of its own; those of the others are not
    // filled.
    double nodeEventAmplitude = 0;
    int nodeEventNodeIndex = 0;
    FitnessMoveEventDirection nodeEventDirection = FitnessMoveEventDirection::Up;

    double multiNodeEventAmplitude = 0;
    std::vector<int> multiNodeEventNodeIndexes {};
    FitnessMoveEventDirection multiNodeEventDirection = FitnessMoveEventDirection::Up;

    double twoNodeOffsetEventAmplitude = 0;
    int twoNodeOffsetEventNodeIndex1 = 0;
    int twoNodeOffsetEventNodeIndex2 = 0;
    FitnessMoveEventDirection twoNodeOffsetEventDirection = FitnessMoveEventDirection::Up;

    double twoNodeDistanceEventAmplitude = 0;
    int twoNodeDistanceEventNodeIndex1 = 0;
    int twoNodeDistanceEventNodeIndex2 = 0;
    FitnessMoveEventValueDirection twoNodeDistanceEventDirection = FitnessMoveEventValueDirection::Increase;

    double Duration() const { return endFrameTime - startFrameTime; }
    std::string Description() const; // for the debug frame

    static std::string_view FitnessMoveEventTypeToString(FitnessMoveEventType type);
    static std::string_view EventDirectionToString(FitnessMoveEventDirection direction);
    static std::string_view EventValueDirectionToString(FitnessMoveEventValueDirection direction);
};
