/*
 * Takes a basket from its random config to its score. SetConfig has to come before OnStart, which
 * takes the size from it. Eggs that enter the opening are attached and counted, and the first
 * touch of the destructive boundary raises the result and removes the basket. The opening's
 * enabled flag doubles as the basket's state: once it is off, no egg is caught and no result is
 * raised.
 */
#include "games/party/minigames/eggdrop/EggDropBasketBehaviour.h"

#include "engine/core/Random.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/ui/Look.h"
#include "games/party/art/Effects.h"
#include "games/party/core/Players.h"

#include <algorithm>
#include <array>
#include <string>

namespace Bomblin::EggDrop {

using BasketBonusModeExtensions::GetMultiplier;

constexpr float originalScale = 1.75f;
constexpr float scaleDeltaRange = 0.4f;
constexpr float scaleDeltaContributionToScore = 0.2f;
constexpr float leastScaleDeltaForTwoEggs = 0.2f;
constexpr float bonusHighBasketProbability = 0.1f;
constexpr float bonusMediumBasketProbability = 0.3f; // or a high one
constexpr float probabilityRequireNoContents = 0.1f;
constexpr float destroyAnimateDuration = 1;

EggDropBasketConfig EggDropBasketBehaviour::GenerateConfig(
    double gameProjectedEndTime, const EggDropGameRuleConfig& ruleConfig) {
    EggDropBasketConfig config {.randomScaleDelta = Rng().Between(-scaleDeltaRange, scaleDeltaRange),
        .gameProjectedEndTime = gameProjectedEndTime};

    // One roll decides, with the rarer mode tested first: up to 0.1 is High, up to 0.3 Medium, the
    // rest None, or 10, 20 and 70 percent.
    const float bonusRoll = Rng().Between(0, 1);
    if (bonusRoll <= bonusHighBasketProbability)
        config.bonusBasketMode = EggDropBasketBonusMode::High;
    else if (bonusRoll <= bonusMediumBasketProbability)
        config.bonusBasketMode = EggDropBasketBonusMode::Medium;

    // One in ten wants no egg. Of the others, a size delta from 0.2 to 0.4, a quarter of the
    // range, asks for two if the rule allows it; the rest keep the default of one.
    if (Rng().Between(0, 1) <= probabilityRequireNoContents)
        config.targetContentsN = 0;
    else if (ruleConfig.enableMultipleEggsRequired && config.randomScaleDelta >= leastScaleDeltaForTwoEggs)
        config.targetContentsN = 2;
    return config;
}

void EggDropBasketBehaviour::SetConfig(const EggDropBasketConfig& newConfig) {
    config_ = newConfig;
    label->text = std::to_string(config_.targetContentsN);
    label->paint.color = config_.targetContentsN == 0 ? Look::grass : Look::ink;
}

void EggDropBasketBehaviour::OnStart() {
    const float scale = originalScale + config_.randomScaleDelta;
    transform().SetLocalScale({scale, scale, 1});
    if (!opening)
        opening = collider;
    opening->triggerEntered.Subscribe(
        *this, [this](const Ref<Collider>& other) { HandleObjectCollidedOrTriggered(*other); });

    // A newcomer is set to pass through the baskets already there, or they would push each other
    // on the belts.
    for (const Ref<EggDropBasketBehaviour>& other : ActiveScene().FindAllInChildren<EggDropBasketBehaviour>())
        if (&*other != this)
            Physics::Current().SetIgnored(*collider, *other->collider, true);
}

// A caught egg is only a picture that rides along, so no other basket can catch it.
void EggDropBasketBehaviour::HandleObjectCollidedOrTriggered(Collider& other) {
    SceneObject& egg = other.object();
    if (egg.tag != eggTag || !other.IsEnabled() || !opening->IsEnabled())
        return;
    other.SetEnabled(false);
    egg.Find<RigidBody>()->SetEnabled(false);
    egg.SetParent(object(), Placement::KeepInWorld);
    // The count is still the old one here: the first egg goes to -0.02, the second to 0.04.
    egg.transform().SetLocalPosition({numberOfContents() % 2 ? 0.04f : -0.02f, 0.07f, 0});
    attachedEggs_.push_back(egg);

    // With two wanted, the first egg turns the number red and the second green. With none wanted,
    // it starts green and an egg turns it red.
    label->paint.color = numberOfContents() == config_.targetContentsN ? Look::grass : Look::red;
    Squash(*sprite);
}

EggDropResult EggDropBasketBehaviour::Result() const {
    constexpr std::array awardByWantedEggs {0.2f, 0.5f, 1.f};
    constexpr float awardForUnwantedEggs = -0.1f;
    const int wanted = config_.targetContentsN;

    EggDropResult result {.position = transform().position(),
        .playerIndex = config_.playerIndex,
        .audioRepeatCount = std::max(1, wanted)};
    // Only the exact number pays: one egg in a Medium basket gives 0.5 * 1.75 = 0.875. A wrong
    // number gives 0, except that eggs in a basket that wants none cost 0.1.
    if (numberOfContents() == wanted) {
        result.percentageOfMaxScoreAwarded =
            awardByWantedEggs.at(wanted) * GetMultiplier(config_.bonusBasketMode);
        result.awardAudioClip = wanted == 0 ? noContentsAudioClip : hasContentsAudioClip;
    } else if (wanted == 0) {
        result.percentageOfMaxScoreAwarded = awardForUnwantedEggs;
    }
    return result;
}

void EggDropBasketBehaviour::OnCollideWithDestructiveBoundary(Collider& boundary) {
    if (!opening->IsEnabled())
        return;
    Physics::Current().SetIgnored(*collider, boundary, true);
    eggEnteredBasketObserver.Raise(Result());
    TriggerDestruction();
}

void EggDropBasketBehaviour::TriggerDestruction() {
    opening->SetEnabled(false);
    for (const Ref<SceneObject>& egg : attachedEggs_)
        egg->Destroy();
    Animate(LocalAngleOf(*sprite), SideOf(config_.playerIndex) * 50, {.seconds = 0.3f});
    object().DestroyAfter(destroyAnimateDuration);
}

float EggDropBasketBehaviour::CalculatePercentOfMaxScore(float percentageAwayFromCenter) const {
    // A perfect aim without a bonus gives 1 + 2 * 0.2 = 1.4 for the smallest basket and 1 for the
    // largest.
    return (1 - percentageAwayFromCenter) * GetMultiplier(config_.bonusBasketMode)
        + (1 - config_.randomScaleDelta / scaleDeltaRange) * scaleDeltaContributionToScore;
}

} // namespace Bomblin::EggDrop
