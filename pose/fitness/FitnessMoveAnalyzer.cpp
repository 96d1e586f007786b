/*
 * Counts repetitions of one fitness move. Learn sets up, once, the emitters that watch nodes and
 * the patterns of event tags that make up the move. In a frame the time goes in first, then a pose
 * if there is one, then UpdateAnalysis compares the recent events of the shared pool with the
 * patterns, counts the hits and takes the used events out. Emitters and patterns are tied by tag
 * strings alone, so both must spell them alike.
 */
#include "pose/fitness/FitnessMoveAnalyzer.h"

#include "pose/fitness/FitnessMoveEventConstants.h"
#include "pose/fitness/FitnessMoveMultiNodeEventEmitter.h"
#include "pose/fitness/FitnessMoveNodeEventEmitter.h"
#include "pose/fitness/FitnessMoveTwoNodeDistanceEventEmitter.h"
#include "pose/fitness/FitnessMoveTwoNodeOffsetEventEmitter.h"

static constexpr double eventHistoryLength = 10; // seconds
static constexpr double ppiHistoryTimeWindow = 3;

static const std::vector<int> upperBodyNodes {
    Pose::kNoseNodeIndex, Pose::kChestNodeIndex, Pose::kLeftShoulderNodeIndex, Pose::kRightShoulderNodeIndex};
static const std::vector<int> bodyNodes {Pose::kNoseNodeIndex, Pose::kChestNodeIndex,
    Pose::kLeftShoulderNodeIndex, Pose::kRightShoulderNodeIndex, Pose::kLeftHipNodeIndex,
    Pose::kRightHipNodeIndex};

// Learn comes last because Watch hands eventPool_ to the emitters and reads settings_.
FitnessMoveAnalyzer::FitnessMoveAnalyzer(FitnessMoveType targetType, FitnessMoveSettings settings)
    : settings_(settings),
      eventPool_(std::make_shared<FitnessMoveEventPool>(eventHistoryLength)),
      ppiHistory_(ppiHistoryTimeWindow) {
    Learn(targetType);
}

// What each move is made of. Thresholds are in inches, of all nodes together.
void FitnessMoveAnalyzer::Learn(FitnessMoveType targetType) {
    using namespace FitnessMoveEventConstants;
    using enum FitnessMoveEventDirection;
    using enum FitnessMoveEventValueDirection;
    using enum Order;
    using Node = FitnessMoveNodeEventEmitter;
    using Nodes = FitnessMoveMultiNodeEventEmitter;
    using Offset = FitnessMoveTwoNodeOffsetEventEmitter;
    using Distance = FitnessMoveTwoNodeDistanceEventEmitter;
    constexpr int leftWrist = Pose::kLeftWristNodeIndex, rightWrist = Pose::kRightWristNodeIndex;
    constexpr int leftShoulder = Pose::kLeftShoulderNodeIndex, rightShoulder = Pose::kRightShoulderNodeIndex;
    constexpr int leftHip = Pose::kLeftHipNodeIndex, rightHip = Pose::kRightHipNodeIndex;
    constexpr int leftKnee = Pose::kLeftKneeNodeIndex, rightKnee = Pose::kRightKneeNodeIndex;

    switch (targetType) {
    case FitnessMoveType::WalkWithArmSwing:
        Watch<Node>("leftWristUp", leftWrist, Up, 7);
        Watch<Node>("rightWristUp", rightWrist, Up, 7);
        Watch<Node>("leftWristDown", leftWrist, Down, 7);
        Watch<Node>("rightWristDown", rightWrist, Down, 7);
        // Each arm has its own pattern, so an up and then a down of either wrist counts by itself,
        // and both arms finishing together count two.
        return Recognize(kWalkWithArmSwingMoveTimeWindow,
            {{Given, {"leftWristUp", "leftWristDown"}}, {Given, {"rightWristUp", "rightWristDown"}}});
    case FitnessMoveType::JumpingJacks:
        Watch<Node>("leftWristUp", leftWrist, Up, 10);
        Watch<Node>("rightWristUp", rightWrist, Up, 10);
        // One pattern holds both wrists, so a jack counts once, after both have gone up in either
        // order.
        return Recognize(kJumpingJacksMoveTimeWindow, {{Any, {"leftWristUp", "rightWristUp"}}});
    case FitnessMoveType::Running:
        Watch<Nodes>("bodyUp", bodyNodes, Up, 6);
        Watch<Nodes>("bodyDown", bodyNodes, Down, 6);
        return Recognize(kRunningMoveTimeWindow, {{Given, {"bodyUp", "bodyDown"}}});
    case FitnessMoveType::HighKnee:
        Watch<Offset>("leftKneeToHipUp", leftHip, leftKnee, Up, 5);
        Watch<Offset>("rightKneeToHipUp", rightHip, rightKnee, Up, 5);
        Watch<Offset>("leftKneeToHipDown", leftHip, leftKnee, Down, 5);
        Watch<Offset>("rightKneeToHipDown", rightHip, rightKnee, Down, 5);
        return Recognize(kHighKneeMoveTimeWindow,
            {{Given, {"leftKneeToHipUp", "leftKneeToHipDown"}},
                {Given, {"rightKneeToHipUp", "rightKneeToHipDown"}}});
    case FitnessMoveType::Squat:
        Watch<Node>("chestUp", Pose::kChestNodeIndex, Up, 10);
        Watch<Node>("chestDown", Pose::kChestNodeIndex, Down, 10);
        // Down comes first here, so the count falls when the player comes up again.
        return Recognize(kSquatMoveTimeWindow, {{Given, {"chestDown", "chestUp"}}});
    case FitnessMoveType::JumpComb:
        Watch<Node>("leftWristDown", leftWrist, Down, 10);
        Watch<Node>("rightWristDown", rightWrist, Down, 10);
        return Recognize(kJumpCombMoveTimeWindow, {{Any, {"leftWristDown", "rightWristDown"}}});
    case FitnessMoveType::Punch:
        Watch<Distance>("leftWristToShoulderDisInc", leftShoulder, leftWrist, Increase, 5);
        Watch<Distance>("rightWristToShoulderDisInc", rightShoulder, rightWrist, Increase, 5);
        Watch<Distance>("leftWristToShoulderDisDec", leftShoulder, leftWrist, Decrease, 5);
        Watch<Distance>("rightWristToShoulderDisDec", rightShoulder, rightWrist, Decrease, 5);
        return Recognize(kPunchTimeWindow,
            {{Given, {"leftWristToShoulderDisInc", "leftWristToShoulderDisDec"}},
                {Given, {"rightWristToShoulderDisInc", "rightWristToShoulderDisDec"}}});
    case FitnessMoveType::JumpRope:
        Watch<Nodes>("bodyUp", upperBodyNodes, Up, 8);
        Watch<Nodes>("bodyDown", upperBodyNodes, Down, 8);
        return Recognize(kJumpRopeTimeWindow, {{Given, {"bodyUp", "bodyDown"}}});
    case FitnessMoveType::Jump:
        Watch<Nodes>("bodyUp", bodyNodes, Up, 36);
        Watch<Nodes>("bodyDown", bodyNodes, Down, 36);
        // Of the moves here, this one alone limits the pause between its events, which is the time
        // between rising and falling. 36 inches over six nodes is 6 for each.
        return Recognize(kJumpTimeWindow, {{Given, {"bodyUp", "bodyDown"}, settings_.longestHangTime}});
    case FitnessMoveType::SquatJump:
        Watch<Nodes>("bodyDown", bodyNodes, Down, 36);
        Watch<Nodes>("bodyUp", bodyNodes, Up, 108);
        // The rise asks for 108 inches over six nodes, 18 for each, against 6 on the way down, all
        // within 1 second.
        return Recognize(1, {{Given, {"bodyDown", "bodyUp"}}});
    }
}

template <class Emitter, class... Arguments> void FitnessMoveAnalyzer::Watch(Arguments&&... arguments) {
    eventEmitters_.push_back(std::make_unique<Emitter>(eventPool_, std::forward<Arguments>(arguments)...));
    eventEmitters_.back()->longestStandstill = settings_.longestStandstill;
}

void FitnessMoveAnalyzer::Recognize(double timeWindow, std::vector<Pattern> patterns) {
    timeWindow_ = timeWindow;
    patterns_ = std::move(patterns);
}

void FitnessMoveAnalyzer::UpdateCurrentFrameTime(double frameTime) {
    ppiHistory_.UpdateCurrentFrameTime(frameTime);
    eventPool_->UpdateCurrentFrameTime(frameTime);
}

void FitnessMoveAnalyzer::UpdatePose(const Pose& pose, double frameTime) {
    // Goes in before the emitters run, so that the scale they get already takes this pose into
    // account.
    ppiHistory_.AddNewVal(pose.pixelsPerInch, frameTime);
    for (const std::unique_ptr<FitnessMoveEventEmitter>& emitter : eventEmitters_) {
        emitter->UpdatePixelPerInch(ppiHistory_.AvgValue(-1));
        emitter->UpdatePose(pose, frameTime);
    }
}

// The ids are given from new to old.
bool FitnessMoveAnalyzer::HasTooLongAPause(const Pattern& pattern, const std::vector<int>& eventIds) const {
    const auto event = [this](int id) {
        // The ids were picked from this same list, so the search finds them; UpdateAnalysis has to
        // fill it before it calls here.
        return std::ranges::find(analyzingEventsForDebugging_, id, &FitnessMoveEvent::id);
    };
    // Without a limit the loop doesn't start. If an up ends at 2.0 and the down starts at 2.6, the
    // pause is 0.6 seconds; events that overlap give a negative pause, which passes. Ids run from
    // new to old for Order::Given, but follow the tags for Order::Any.
    for (std::size_t i = 1; pattern.longestPause && i < eventIds.size(); ++i)
        if (event(eventIds[i - 1])->startFrameTime - event(eventIds[i])->endFrameTime > *pattern.longestPause)
            return true;
    return false;
}

int FitnessMoveAnalyzer::UpdateAnalysis() {
    // The patterns share this copy: events removed from the pool below stay in it until the next
    // call. Two patterns with a tag in common could both use one event, so each needs tags of its
    // own.
    analyzingEventsForDebugging_ = eventPool_->GetEvents(timeWindow_);
    int repetitions = 0;
    for (const Pattern& pattern : patterns_) {
        const std::vector<int> eventIds = pattern.order == Order::Given
            ? FindLastHitOfSequentialEvents(pattern.tags, analyzingEventsForDebugging_)
            : FindLastHitOfAllEvents(pattern.tags, analyzingEventsForDebugging_);
        // A pattern adds at most 1 in a call. Events with too long a pause between them don't
        // count, but are removed all the same, so they can't pair up again later.
        repetitions += !eventIds.empty() && !HasTooLongAPause(pattern, eventIds);
        eventPool_->RemoveEvents(eventIds); // no event counts twice
    }
    moveCount_ += repetitions;
    return repetitions;
}

std::vector<int> FitnessMoveAnalyzer::FindLastHitOfSequentialEvents(
    const Tags& tags, const std::vector<FitnessMoveEvent>& events) {
    std::vector<int> ids;
    for (const FitnessMoveEvent& event : events) {
        // Stops before the index below would wrap under zero.
        if (ids.size() == tags.size())
            break;
        // Tags are read from last to first because events run from new to old. With tags up, down
        // and events up 8, down 7, up 6, the first up is passed over, then 7 and 6 match; up 8 is
        // left for the next down.
        if (event.tag == tags[tags.size() - 1 - ids.size()])
            ids.push_back(event.id);
    }
    return ids.size() == tags.size() ? ids : std::vector<int>();
}

std::vector<int> FitnessMoveAnalyzer::FindLastHitOfAllEvents(
    const Tags& tags, const std::vector<FitnessMoveEvent>& events) {
    std::vector<int> ids;
    for (const std::string& tag : tags) {
        // The first hit is the newest, as the events run from new to old; one missing tag makes
        // the whole pattern fail.
        const auto newest = std::find_if(
            events.begin(), events.end(), [&](const FitnessMoveEvent& event) { return event.tag == tag; });
        if (newest == events.end())
            return {};
        ids.push_back(newest->id);
    }
    return ids;
}
