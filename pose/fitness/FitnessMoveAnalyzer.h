#pragma once

#include "pose/fitness/FitnessMoveEventEmitter.h"
#include "pose/fitness/FitnessMoveSettings.h"
#include "pose/fitness/FitnessMoveType.h"

// Recognises one kind of move: events that follow on each other, or come together, within some time.
class FitnessMoveAnalyzer {
public:
    explicit FitnessMoveAnalyzer(FitnessMoveType targetType, FitnessMoveSettings settings = {});

    void UpdateCurrentFrameTime(double frameTime);
    void UpdatePose(const Pose& pose, double frameTime);
    int UpdateAnalysis(); // how often the move was completed just now

    int moveCount() const { return moveCount_; }
    const std::vector<std::unique_ptr<FitnessMoveEventEmitter>>& eventEmitters() const {
        return eventEmitters_;
    }
    const std::vector<FitnessMoveEvent>& analyzingEventsForDebugging() const {
        return analyzingEventsForDebugging_;
    }

    using Tags = std::vector<std::string>;

    // The ids of the newest events that match, or nothing. Events are given from new to old.
    static std::vector<int> FindLastHitOfSequentialEvents(
        const Tags& tags, const std::vector<FitnessMoveEvent>& events);
    static std::vector<int> FindLastHitOfAllEvents(
        const Tags& tags, const std::vector<FitnessMoveEvent>& events);

private:
    // Where the left and the right side count by themselves, each has a pattern.
    enum class Order { Given, Any };
    struct Pattern {
        Order order;
        Tags tags;
        std::optional<double> longestPause = {}; // seconds from the end of one event to the start of the next
    };

    bool HasTooLongAPause(const Pattern& pattern, const std::vector<int>& eventIds) const;
    void Learn(FitnessMoveType targetType);
    void Recognize(double timeWindow, std::vector<Pattern> patterns);
    template <class Emitter, class... Arguments> void Watch(Arguments&&... arguments);

    FitnessMoveSettings settings_;
    std::vector<std::unique_ptr<FitnessMoveEventEmitter>> eventEmitters_;
    std::vector<Pattern> patterns_;
    double timeWindow_ = 0; // seconds

    std::shared_ptr<FitnessMoveEventPool> eventPool_;
    SignalHistory ppiHistory_;
    int moveCount_ = 0;
    std::vector<FitnessMoveEvent> analyzingEventsForDebugging_;
};
