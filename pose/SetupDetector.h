#pragma once // not used by the application yet

#include "engine/async/Event.h"
#include "engine/scene/Ref.h"
#include "pose/CvDetector.h"
#include "pose/common/History.h"

#include <glm/glm.hpp>
#include <opencv2/core/types.hpp>

class CvDetectionManager;
class PoseDetection;
class PoseNode;

enum class SetupIssueType {
    None,
    NoPose,
    ChestTooHigh,
    ChestTooLow,
    ChestTooLeft,
    ChestTooRight,
    TooFar,
    TooClose,
};

struct SetupDetection {
    bool hasEnoughData = false;
    SetupIssueType currentIssue = SetupIssueType::None;
};

// Tells a player how to stand: near enough, and with the chest well inside the picture. An issue is raised
// by a strict condition and cleared by a loose one, each over most of a second, so that the verdict doesn't
// flicker while the player moves.
class SetupDetector : public CvDetector {
public:
    Event<SetupDetection> captureDetection; // after every pose detection

    Ref<CvDetectionManager> cvDetectionManager;
    int playerIndex = 0;

    // The space that the chest needs on each side, and half of what lies between the two conditions.
    float chestStrictLooseHalfMarginInches = 2;
    float chestToTopMinInches = 12;
    float chestToBottomMinInches = 18;
    float chestToLeftMinInches = 12;
    float chestToRightMinInches = 12;

    float issueEvaluationTimeWindow = 1; // seconds
    float issueChangeStateRatio = 0.7f;  // the part of it after which the verdict changes

    // What of the player's height the frame may show. The distance is 0 at the one and 1 at the other.
    float distanceRatioStrictLooseHalfMarginForDistanceIssue = 0.03f;
    float frameHeightMinInches = 40;
    float frameHeightMaxInches = 90;

    void DrawOnDebugFrame(cv::Mat& frame) override;

protected:
    void OnCreated() override;
    void OnStart() override;

private:
    struct SetupIssueInfo {
        bool hasIssueUnderStrictCondition = false;
        bool hasIssueUnderLooseCondition = false;
    };

    struct Issue {
        SetupIssueType type;
        bool isActivated = false;
        SetupIssueInfo info; // of the latest frame
        History<SetupIssueInfo> infoHistory;
    };

    void HandlePoseDetection(const PoseDetection& detection);
    void ProcessDetection(const PoseDetection& detection);
    void JudgeDistance(float frameHeight);
    void JudgeChest(const PoseNode& chest, glm::vec2 frameSize);
    void Judge(SetupIssueType type, double excess, double halfMargin);
    void AnalyzeHistory(Issue& issue) const;

    std::vector<Issue> issues_; // the most important first
    double ppi_ = 0;
    cv::Rect safeAreaRect_;
    SetupIssueType currentIssue_ = SetupIssueType::None;
    bool hasEnoughData_ = false;
    double startDetectionTime_ = -1;
};
