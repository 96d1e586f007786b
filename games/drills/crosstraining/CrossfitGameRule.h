#pragma once

#include "gameframework/kit/standing/IStandingHeightEstimator.h"
#include "games/drills/crosstraining/BodyAreaTarget.h"
#include "games/drills/crosstraining/CrossfitGameRuleConfig.h"
#include "games/drills/kit/SoloDrillRule.h"

namespace Game::ActivityRules {

// For a minute, one box after the other asks for a jump, a squat or a push-up in one of three columns. Boxes
// are made to the measure of the player. Speed, good form and a long way make the score.
class CrossfitGameRule : public SoloDrillRule {
public:
    using HitResult = BodyAreaHitDetector::HitResult;

    // Set by the scene
    std::shared_ptr<const CrossfitGameRuleConfig> config = std::make_shared<const CrossfitGameRuleConfig>();
    Template<BodyAreaTarget> targetTemplate;
    std::shared_ptr<AudioClip> audioTonePerfectReference;
    std::shared_ptr<AudioClip> audioToneGoodReference;

    int CalculateScore(const std::optional<HitResult>& hitResult, float targetLifespan) const;
    Rect FitIntoWorldSpace(const Rect& proposal) const;

protected:
    void StartGame() override;
    void EndGame() override;

private:
    void GenerateNextTarget();
    float UsableHeight(const Rect& standing) const;
    Rect ProposeBox(const Rect& standing) const;
    void HandleTargetHit(
        const Ref<SceneObject>& target, const std::optional<HitResult>& hitResult, float targetLifespan);

    Ref<Helper::IStandingHeightEstimator> standingHeightEstimator_;
    TargetBodyPosture currentTargetBodyPosture_ = TargetBodyPosture::Squat;
    TargetPosition currentTargetPosition_ = TargetPosition::Center;
    bool distanceBonusActive_ = false;
    Ref<BodyAreaTarget> currentTarget_;
};

} // namespace Game::ActivityRules
