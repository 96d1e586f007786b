/*
 * Keeps the boxes coming and scores them. The estimator that StartGame adds brings the first box
 * when it reports a standing height; after that each hit scores, removes its box and asks for the
 * next. A box is proposed from the player's standing rectangle, fitted into the picture and handed
 * to a BodyAreaTarget with the area that counts as a hit. Heights are measured from 0 at the
 * bottom of the picture, while x is 0 in its middle.
 */
#include "games/drills/crosstraining/CrossfitGameRule.h"

#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/standing/StandingHeightEstimatorImpl.h"

namespace Game::ActivityRules {

constexpr int gameSeconds = 60;

void CrossfitGameRule::StartGame() {
    CreateScoreAndClock(gameSeconds);
    auto& estimator = object().Add("StandingHeight").Add<Helper::StandingHeightEstimatorImpl>();
    // The reported number is not used: GenerateNextTarget asks the estimator for the whole
    // rectangle.
    estimator.didCalculateStandingHeight.Subscribe(*this, [this](int) { GenerateNextTarget(); });
    standingHeightEstimator_ = Ref(estimator);
    PlayMusic(config->backgroundAudio);
}

void CrossfitGameRule::EndGame() {
    StopMusic();
    PlayEffect(config->endGameAudioRef);
    // The last box goes at once, without the fade that follows a hit.
    if (currentTarget_)
        currentTarget_->RemoveTarget(false);
}

// ---- Boxes -----------------------------------------------------------------------------------------

void CrossfitGameRule::GenerateNextTarget() {
    currentTargetBodyPosture_ = TargetExtensions::NextPosture(currentTargetBodyPosture_, *config);
    currentTargetPosition_ = TargetExtensions::NextPosition(currentTargetPosition_, *config);
    const std::optional<Rect> standing =
        standingHeightEstimator_->GetPlayerStandingRect(config->widthToHeightAspectRatio);
    // Without a usable rectangle there is no box, and the next attempt waits for another report of
    // the estimator. Posture and position have moved on by then, as they are chosen above.
    if (!IsPlaying() || !standing || *standing == Rect())
        return;
    // Players who are so far away that a whole column fits in beside them have longer ways.
    distanceBonusActive_ =
        standing->min.x - config->columnSpacingMultiplier * standing->height() > -PictureSize().x / 2;

    const Rect proposal = ProposeBox(*standing);
    const Rect box = FitIntoWorldSpace(proposal);
    const float height = UsableHeight(*standing);
    const float extension =
        currentTargetBodyPosture_ == TargetBodyPosture::Jump ? height * config->jumpHeightExtension : 0;

    BodyAreaTarget& target = targetTemplate.InstantiateAt({box.center(), 0}, object());
    target.SetDimensionScaling(box.size());
    // The hit area keeps the full proposed height, even where the visible box is cut off at the
    // top, and for a jump it starts lower by the extension. If a proposal from 0.9 to 2.7 is cut
    // at 2, the box is 1.1 high and its hit area still 1.8.
    target.SetDetectorConfig({.videoFrameTransform = gameCore->videoFrameTransform,
        .posture = currentTargetBodyPosture_,
        .hitArea = Rect::FromSize(box.min - glm::vec2(0, extension), proposal.size()),
        .jumpHeightMargin = height * config->jumpHeightMargin,
        .pushUpHeightMargin = height * config->pushUpHeightMargin,
        .squatHeightMargin = height * config->squatHeightMargin,
        .distanceBonusActive = distanceBonusActive_});
    target.targetHitObserver.Subscribe(*this, std::bind_front(&CrossfitGameRule::HandleTargetHit, this));
    currentTarget_ = target;
}

// The player's, less what is too far out of the picture.
float CrossfitGameRule::UsableHeight(const Rect& standing) const {
    const float height = standing.height();
    // Suppose the limit is 0.1 and the picture 2 high. A player from 0.5 to 2.5 may stick out by
    // 0.2, so 0.3 is too much, and 1.7 of the height of 2 remains.
    const float above = standing.max.y - config->standingRectTopExtrusionLimit * height - PictureSize().y;
    const float below = config->standingRectBottomExtrusionLimit * height - standing.min.y;
    return height - std::max(0.f, above) - std::max(0.f, below);
}

Rect CrossfitGameRule::ProposeBox(const Rect& standing) const {
    // 0 for the centre, with the sign giving the side. The spacing is a multiple of the player's
    // height, so the ways grow with the player's size in the picture.
    const float column = float(int(currentTargetPosition_) - int(TargetPosition::Center));
    const float height = UsableHeight(standing);
    const glm::vec2 center =
        standing.center() + glm::vec2(column * config->columnSpacingMultiplier * standing.height(), 0);
    Rect box = Rect::FromCenter(center, {standing.width(), height});
    // A jump box keeps its size and is lifted as a whole. The other two keep their bottom, and
    // only their top comes down.
    if (currentTargetBodyPosture_ == TargetBodyPosture::Jump)
        return Rect::FromSize(box.min + glm::vec2(0, height * config->jumpHeightMultiplier), box.size());
    const bool isSquat = currentTargetBodyPosture_ == TargetBodyPosture::Squat;
    box.max.y =
        box.min.y + height * (isSquat ? config->squatHeightMultiplier : config->pushUpHeightMultiplier);
    return box;
}

// It is cut off at the top, and moved in at the other edges.
Rect CrossfitGameRule::FitIntoWorldSpace(const Rect& proposal) const {
    const glm::vec2 picture = PictureSize();
    // The left edge has the last word if a box is wider than the picture. In a picture 3.2 wide, a
    // box 0.8 wide that starts at 1 is moved back to 0.8.
    const float left = std::max(-picture.x / 2, std::min(proposal.min.x, picture.x / 2 - proposal.width()));
    const float height = proposal.height() - std::max(0.f, proposal.max.y - picture.y);
    // A box that starts below 0 is raised without losing height: -0.1 to 1.5 becomes 0 to 1.6.
    return Rect::FromSize({left, std::max(0.f, proposal.min.y)}, {proposal.width(), height});
}

// ---- Hits ------------------------------------------------------------------------------------------

static bool IsPerfectMotion(const BodyAreaHitDetector::HitResult& hit) {
    return hit.perfectLateralAlignment && hit.perfectDirection;
}

void CrossfitGameRule::HandleTargetHit(
    const Ref<SceneObject>& target, const std::optional<HitResult>& hitResult, float targetLifespan) {
    // Must come before the next box is made, because CalculateScore reads distanceBonusActive_,
    // which GenerateNextTarget sets anew.
    AddScore(CalculateScore(hitResult, targetLifespan), target->transform().position());
    // A click has no result and gets the plain tone.
    const bool isPerfect = hitResult && hitResult->perfectHeight && IsPerfectMotion(*hitResult);
    PlayEffect(isPerfect ? audioTonePerfectReference : audioToneGoodReference);
    target->Find<BodyAreaTarget>()->RemoveTarget(true);
    GenerateNextTarget();
}

int CrossfitGameRule::CalculateScore(const std::optional<HitResult>& hitResult, float targetLifespan) const {
    const float lateness = std::max(0.f, targetLifespan - config->reactionTimeLowerCap);
    // The bonus is paid in full up to the cap and then shrinks with each second, but the base of 1
    // remains. With a bonus of 4 and a cap of 1 second, a hit at 1 second gives 5, one at 2
    // seconds 3 and one at 4 seconds 2.
    float score = 1 + config->reactionTimeBonus / (lateness + 1);
    if (hitResult && hitResult->perfectHeight)
        score *= config->perfectHeightMultiplier;
    if (hitResult && IsPerfectMotion(*hitResult))
        score *= config->perfectMotionMultiplier;
    if (distanceBonusActive_)
        score *= config->distanceScoreMultiplier;
    // Rounded once, after all factors. In the default rounding mode halves go to the even number,
    // so 4.5 gives 4 and 5.5 gives 6.
    return int(std::nearbyint(score));
}

} // namespace Game::ActivityRules
