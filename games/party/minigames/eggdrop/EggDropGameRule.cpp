/*
 * Runs a round in which squats become eggs, and baskets and broken eggs become money. Prepare
 * stamps the start and begins to measure the players; StartGame starts the timer, the belts and a
 * chain of basket spawns. A player gets a squat target once a standing height is known, and from
 * then on poses flow to it and its Down results lay eggs. Scores come back through two events, one
 * from the baskets and one from the boundary at the bottom. Prepare must run first, since the
 * spawn rate depends on the start time it sets.
 */
#include "games/party/minigames/eggdrop/EggDropGameRule.h"

#include "engine/core/Random.h"
#include "engine/core/Rect.h"
#include "engine/core/Rounding.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Look.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/ObjectAt.h"
#include "gameframework/kit/body/CoordinateConverter.h"
#include "gameframework/kit/standing/StandingHeightEstimatorMock.h"
#include "games/party/art/Effects.h"
#include "games/party/art/Sketch.h"
#include "games/party/minigames/eggdrop/Detector.h"
#include "games/party/scores/MoneyScore.h"
#include "pose/body/PlayerPose.h"

#include <algorithm>
#include <optional>

namespace Bomblin::EggDrop {

// Pays for two eggs in a plain basket. A bonus goes beyond it: two eggs in a High one bring 1 *
// 2.5 * 50 = 125.
constexpr float maxScore = 50;
// As much as a plain basket that rightly stays empty brings, 0.2 * 50.
constexpr int missedBasketPointsPenalty = -10;
constexpr float spawnDeltaLowerRange = -0.1f;
constexpr float spawnDeltaUpperRange = 0.25f;
constexpr float awardAudioDelayTime = 0.2f;
constexpr glm::vec2 basketOrigin(1.6f, 1.65f); // of the right player
constexpr float eggHeight = 1;
constexpr float longestCrouch = 2;      // seconds
constexpr double mostPixelsPerInch = 5; // of a player who is far enough to be measured

float EggDropGameRule::secondsSinceStart() const { return float(Now().gameSeconds() - gameStartTime_); }

void EggDropGameRule::Prepare() {
    PlayMusic(backgroundAudio, Looped::No);
    gameStartTime_ = Now().gameSeconds();
    SetupScores<MoneyScore>(true);
    SetupStandingHeightHelper();
}

void EggDropGameRule::StartGame() {
    StartTimer(defaultGameDuration());
    bottomDestructiveBoundary->destroyedObjectLabels.Subscribe(
        *this, [this](const auto& labels, glm::vec3 position) {
            HandleObjectDestroyedByBoundary(labels, position);
        });
    for (const int playerIndex : bothPlayers)
        conveyorBelts[playerIndex]->SetStart({Now().gameSeconds(), defaultGameDuration(), playerIndex});
    SetupSpawnBasket();
}

void EggDropGameRule::EndGame() {
    for (const Ref<ConveyorBelt>& belt : conveyorBelts)
        belt->StopSoundIfNeeded();
}

// ---- Squats ------------------------------------------------------------------------------------------

void EggDropGameRule::SetupStandingHeightHelper() {
    for (const int playerIndex : bothPlayers) {
        if (mockStandingHeightCalculation) {
            SetupSquatDetection(playerIndex);
            continue;
        }
        auto& estimator = object().Add("StandingHeight").Add<Helper::StandingHeightEstimatorImpl>();
        estimator.poseIndex = playerIndex;
        estimator.Follow(gameCore->didCapturePose, *gameCore->videoFrameTransform);
        estimator.didCalculateStandingHeight.Subscribe(
            *this, [this](int index) { SetupSquatDetection(index); });
        standingHeightEstimators_[playerIndex] = estimator;
    }
}

// The estimator takes whoever is in the lower half of the picture for crouching, and so never measures a
// small child. Nor does it know how far below the picture somebody near stands, whom it would let off half a
// squat.
std::optional<Rect> EggDropGameRule::StandingRectOf(int playerIndex) const {
    const float ratio = config.widthToHeightAspectRatio;
    if (mockStandingHeightCalculation)
        return Helper::StandingHeightEstimatorMock().GetPlayerStandingRect(ratio);
    const Ref<StandingNose>& nose = noses[playerIndex];
    if (!nose)
        return standingHeightEstimators_[playerIndex]->GetPlayerStandingRect(ratio);
    // A nose seen for less than this may belong to someone still crouching, whose height would
    // come out too small.
    if (nose->secondsSeen() < longestCrouch)
        return std::nullopt;
    // With a ratio of 0.5, a floor at 0.1 and the nose at 1.1, this gives a rectangle 0.5 wide,
    // centred on 0, from 0.1 to 1.1.
    const float height = nose->height() - nose->floor();
    return Rect::FromSize({-ratio * height / 2, nose->floor()}, {ratio * height, height});
}

void EggDropGameRule::SetupSquatDetection(int playerIndex) {
    const std::optional<Rect> standing = StandingRectOf(playerIndex);
    // Both the estimator's event and a new pose may lead here. Without a height it returns and a
    // later call tries again; with a target in place it returns too, so a player never gets two.
    if (!standing || *standing == Rect() || squatDetectionTargets_[playerIndex])
        return;

    const Rect area = SquatBodyAreaTarget::AreaFor(*standing, config, videoFrameSize());
    SquatBodyAreaTarget& target =
        AddObjectAt(object(), "SquatArea", area.center()).Add<SquatBodyAreaTarget>();
    const float height = SquatBodyAreaTarget::HeightWithin(*standing, config, videoFrameSize().y);
    target.SetDetectorConfig({.videoFrameTransform = gameCore->videoFrameTransform,
        .standingHeightEstimate = *standing,
        .hitArea = area,
        .squatHeightMargin = config.squatHeightMargin * height,
        .playerIndex = playerIndex});
    target.squatPositionObserver.Subscribe(
        *this, [this](const SquatDetectionResult& result) { HandleSquatPosition(result); });
    target.allowSpawnOnClick = mockStandingHeightCalculation && playerIndex == 0;
    target.devSpawnEggObserver.Subscribe(*this, [this](glm::vec2 point) { SpawnEgg(point, 0); });
    squatDetectionTargets_[playerIndex] = target;
}

// A player close to the camera has more pixels to the inch, so above 5 the measurement waits. No
// player at all also gives false.
static bool CanBeMeasured(const PlayerPose* player) {
    return player && player->pose->Nose().isDetected && player->pose->HipCenter()
        && player->pose->pixelsPerInch <= mostPixelsPerInch;
}

void EggDropGameRule::HandlePoseDetected(const PoseDetection& detection) {
    for (const int playerIndex : bothPlayers) {
        // Comes before the hand-over below, so the pose that completes the measurement already
        // reaches the new target.
        if (!squatDetectionTargets_[playerIndex] && CanBeMeasured(detection.GetPlayerPose(playerIndex)))
            SetupSquatDetection(playerIndex);
        if (squatDetectionTargets_[playerIndex])
            squatDetectionTargets_[playerIndex]->HandlePoseDetected(detection);
    }
}

void EggDropGameRule::HandleSquatPosition(const SquatDetectionResult& result) {
    // Standing up lays nothing; it only makes the next squat count.
    if (result.hitType != SquatPosition::Down)
        return;
    const glm::vec2 hips = CoordinateConverter::RectSpaceToWorldSpace(
        *gameCore->videoFrameTransform, result.point, result.detectorFrameSize);
    // Only the hips' place across counts. The height is fixed, so an egg starts equally high
    // however deep the squat.
    SpawnEgg({hips.x, eggHeight}, result.playerIndex);
    if (secondsSinceStart() >= float(defaultGameDuration() / 2))
        TakeSalientThumbnail(Capture::Raw);
}

// Eggs pass through the belts, so that a miss shows at once.
void EggDropGameRule::SpawnEgg(glm::vec2 position, int playerIndex) {
    PlayEffect(audioToneEggLaid);
    CustomLabel& egg = eggTemplate.InstantiateAt({position, 0});
    egg.AddLabel(PlayerKey(playerIndex));
    for (const Ref<ConveyorBelt>& belt : conveyorBelts)
        Physics::Current().SetIgnored(*egg.object().Find<Collider>(), *belt->object().Find<Collider>(), true);
}

// ---- Baskets -----------------------------------------------------------------------------------------

void EggDropGameRule::SetupSpawnBasket() {
    SpawnBaskets();
    // Halfway the curve gives 2.75 seconds, and the shift makes it 2.65 to 3. Each call plans the
    // next, so the pace is worked out anew every time.
    const float delay = spawnRateCurve(secondsSinceStart() / float(defaultGameDuration()))
        + Rng().Between(spawnDeltaLowerRange, spawnDeltaUpperRange);
    CallAfter(delay, [this] { SetupSpawnBasket(); });
}

// One comes a moment after the other, or the two would be a mirror image.
void EggDropGameRule::SpawnBaskets() {
    // Rolled once for both players, so they get the same size, bonus and number of eggs. Which
    // side comes first is left to chance.
    EggDropBasketConfig basket =
        EggDropBasketBehaviour::GenerateConfig(gameStartTime_ + defaultGameDuration(), config);
    basket.playerIndex = int(Rng().Below(playerCount));
    SpawnBasket(basket);
    basket.playerIndex = OpponentOf(basket.playerIndex);
    CallAfter(Rng().Between(0.1f, 0.15f), [this, basket] { SpawnBasket(basket); });
}

EggDropBasketBehaviour& EggDropGameRule::SpawnBasket(const EggDropBasketConfig& basketConfig) {
    const bool isGold = basketConfig.bonusBasketMode != EggDropBasketBonusMode::None;
    const glm::vec3 origin(SideOf(basketConfig.playerIndex) * basketOrigin.x, basketOrigin.y, 0);
    EggDropBasketBehaviour& basket = (isGold ? goldBasketTemplate : basketTemplate).InstantiateAt(origin);
    // Has to happen before the basket's OnStart, which reads its size from here.
    basket.SetConfig(basketConfig);
    basket.eggEnteredBasketObserver.Subscribe(
        *this, [this](const EggDropResult& result) { HandleBasketHitWithEgg(result); });
    return basket;
}

// ---- Money -------------------------------------------------------------------------------------------

void EggDropGameRule::HandleBasketHitWithEgg(const EggDropResult& result) {
    // Halves go to the even number: one egg in a High basket is 0.5 * 2.5 * 50 = 62.5, so 62.
    const int amount = RoundHalfToEven(result.percentageOfMaxScoreAwarded * maxScore);
    // A wrong number of eggs in a basket that wants some passes in silence, as does a basket that
    // falls after play has ended.
    if (amount == 0 || !gameCore->IsPlaying())
        return;
    ChangeScore(result.playerIndex, amount, result.position);
    if (amount > 0)
        Spray(result.position,
            {.figure = "coin", .count = 5, .size = 0.14f, .direction = {50, 130}, .speed = {1.4f, 2.2f}});
    // Without a clip, as for the penalty, nothing plays. A basket for two eggs plays its clip at 0
    // and 0.2 seconds.
    for (int repeat = 0; result.awardAudioClip && repeat < result.audioRepeatCount; ++repeat)
        CallAfter(
            float(repeat) * awardAudioDelayTime, [this, clip = result.awardAudioClip] { PlayEffect(clip); });
}

void EggDropGameRule::HandleObjectDestroyedByBoundary(
    const std::vector<CustomLabel::Key>& labels, glm::vec2 position) {
    // Charges the first owner found and stops, so an egg costs once. Objects with neither key cost
    // nothing here.
    for (const int playerIndex : bothPlayers) {
        if (std::ranges::count(labels, PlayerKey(playerIndex)) == 0)
            continue;
        ChangeScore(playerIndex, missedBasketPointsPenalty, position);
        Flash(position,
            Sketch().Oval({0, 0}, {80, 24}, white, inkEdge).Disc({0, -12}, 20, Look::levels[2], {5}), 1);
        PlayEffect(Sound("egg-broken"));
        return;
    }
}

} // namespace Bomblin::EggDrop
