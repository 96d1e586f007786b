/*
 * Keeps one player's half supplied with cracks. StartSpawn sets a deadline, and OnFrame lays a
 * crack once it has passed and there is room. A patched crack reports back, is taken off the list
 * and out of its quadrant's count, and moves the deadline to the present, so that another follows.
 * The counts per quadrant, of now and of the whole game, decide where that one goes.
 */
#include "games/party/minigames/holepatcher/GlassCrackQuadrantSpawnManager.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "games/party/core/Players.h"

#include <algorithm>

namespace Bomblin::DerivoduVevuv {

using SpawnManager = GlassCrackQuadrantSpawnManager;

constexpr float middleX = 0.89f; // of the right player's half

// A deadline of now is due at the next OnFrame. The same moment is where the shortening or
// lengthening of the intervals is measured from.
void SpawnManager::StartSpawn() { nextSpawnDeadline_ = gameStartTime_ = Now().gameSeconds(); }

void SpawnManager::EndGame() {
    // Without a deadline nothing is ever due, so OnFrame lays no more. Emptying the list also
    // makes a completion that still arrives come to nothing.
    nextSpawnDeadline_.reset();
    for (const Ref<GlassCrackTarget>& target : liveTargets_)
        if (target)
            target->RemoveTarget();
    liveTargets_.clear();
}

// Each crack adds between 0 and 1, so three untouched ones give 3.
float SpawnManager::currentTotalFlowRate() const {
    float total = 0;
    for (const Ref<GlassCrackTarget>& target : liveTargets_)
        if (target)
            total += target->currentFlowRatePercentageOfMaximum();
    return total;
}

float SpawnManager::GetNextSpawnTime(double playStartTime) const {
    // The difference is taken in doubles before it is narrowed, which keeps it exact late in a
    // long session. Intervals of 4 at the start and 2 at the end give 3 at half time, and 2 from
    // the end on.
    const float elapsed = float(Now().gameSeconds() - playStartTime) / float(config->gameDuration);
    return glm::mix(config->spawnIntervalAtStart, config->spawnIntervalAtEnd, std::clamp(elapsed, 0.f, 1.f));
}

void SpawnManager::OnFrame() {
    const bool isDue = nextSpawnDeadline_ && Now().gameSeconds() >= *nextSpawnDeadline_;
    // While the half is full, the deadline stays in the past, so the next crack comes in the first
    // frame with room. Its successor is then timed from that moment, not from the missed deadline.
    if (!isDue || int(liveTargets_.size()) >= config->maximumCracksPerPlayer)
        return;
    SpawnNextTarget();
    nextSpawnDeadline_ = Now().gameSeconds() + GetNextSpawnTime(gameStartTime_);
}

void SpawnManager::SpawnNextTarget() {
    const int quadrant = ChooseNextSpawnQuadrant();
    // Counted here and taken back in HandleTargetCompleted. The quadrant travels with the crack's
    // config for this, and returns in its event.
    ++currentTargetsPerQuadrant_[quadrant];
    ++totalSpawnedTargetsPerQuadrant_[quadrant];

    GlassCrackTarget& target = crackTemplate.InstantiateAt({WithinReach(RandomPointIn(quadrant)), 0});
    // Multiplied into the template's own scale, so that the configured radius and the player's
    // size both count.
    target.transform().SetLocalScale(target.transform().localScale() * config->targetRadius * Scale());
    target.SetConfig({playerIndex, quadrant, GetTargetDuration()});
    target.targetTimerDidCompleteObserver.Subscribe(
        *this, [this](const Ref<GlassCrackTarget>& crack, const GlassCrackTargetConfig& patched) {
            HandleTargetCompleted(crack, patched);
        });
    liveTargets_.push_back(target);
}

void SpawnManager::HandleTargetCompleted(
    const Ref<GlassCrackTarget>& target, const GlassCrackTargetConfig& patched) {
    if (std::erase(liveTargets_, target) == 0)
        return; // the game has ended in this frame
    target->RemoveTarget();
    --currentTargetsPerQuadrant_[patched.quadrantIndex];
    // ChooseSpawnQuadrantByWeights passes over this quadrant when it looks for an empty one, as
    // the hand is still there.
    lastDismissedTargetFromQuadrant_ = patched.quadrantIndex;
    nextSpawnDeadline_ = Now().gameSeconds();
}

// ---- Where the next one comes ------------------------------------------------------------------------

static int ChooseSpawnQuadrantByMinContents(glm::ivec4 counts) {
    // Ties are drawn by lot: counts of 1, 0, 2 and 0 give quadrants 1 and 3 the same chance. At
    // least one quadrant has the lowest count, so the list is not empty.
    const int fewest = std::min({counts[0], counts[1], counts[2], counts[3]});
    std::vector<int> emptiest;
    for (int quadrant = 0; quadrant < SpawnManager::quadrantCount; ++quadrant)
        if (counts[quadrant] == fewest)
            emptiest.push_back(quadrant);
    return emptiest[Rng().Below(emptiest.size())];
}

int SpawnManager::ChooseNextSpawnQuadrant() const {
    switch (config->quadrantSelectionCriteria) {
    case QuadrantSelectionCriteria::MinimumCurrentContents:
        return ChooseSpawnQuadrantByMinContents(currentTargetsPerQuadrant_);
    case QuadrantSelectionCriteria::MinimumAllTimeContents:
        return ChooseSpawnQuadrantByMinContents(totalSpawnedTargetsPerQuadrant_);
    case QuadrantSelectionCriteria::WeightedAllTimeContents:
        return ChooseSpawnQuadrantByWeights();
    }
    return quadrantCount - 1;
}

glm::vec4 SpawnManager::ComputeInverseTotalSpawnWeights() const {
    const glm::vec4 counts = totalSpawnedTargetsPerQuadrant_;
    // A quadrant weighs as much as the other three have had together: counts of 3, 1, 0 and 2 make
    // 3, 5, 6 and 4.
    glm::vec4 weights = glm::dot(counts, glm::vec4(1)) - counts;
    if (lastDismissedTargetFromQuadrant_)
        weights[*lastDismissedTargetFromQuadrant_] = 0;
    return weights;
}

// An empty quadrant if there is one, but not where a hand still rests.
int SpawnManager::ChooseSpawnQuadrantByWeights() const {
    // Before the first crack is patched, the optional is empty and differs from every index, so no
    // quadrant is left out.
    std::vector<int> empty;
    for (int quadrant = 0; quadrant < quadrantCount; ++quadrant)
        if (currentTargetsPerQuadrant_[quadrant] == 0 && quadrant != lastDismissedTargetFromQuadrant_)
            empty.push_back(quadrant);
    if (!empty.empty())
        return empty[Rng().Below(empty.size())];

    const glm::vec4 weighted = glm::vec4(totalSpawnedTargetsPerQuadrant_) * ComputeInverseTotalSpawnWeights();
    const glm::vec4 shares = 1.f - (weighted == glm::vec4(0) ? weighted : glm::normalize(weighted));
    float roll = Rng().Between(0, 1);
    for (int quadrant = 0; quadrant < quadrantCount; ++quadrant) {
        roll -= shares[quadrant];
        if (roll <= 0)
            return quadrant;
    }
    return quadrantCount - 1;
}

// At most 1, so a player who seems larger than an adult gets cracks of the usual size in the usual
// places. WithinReach uses the nose only below 1; where it is missing, SizeOf must not return
// less.
float SpawnManager::Scale() const { return std::min(SizeOf(nose), 1.f); }

// Near the camera, players reach farther than the glass does.
glm::vec2 SpawnManager::WithinReach(glm::vec2 adultsPoint) const {
    return Scale() < 1 ? nose->Scaled(adultsPoint) : adultsPoint;
}

glm::vec2 SpawnManager::RandomPointIn(int quadrant) const {
    constexpr float halfWidth = 1.8f;
    const float middle = SideOf(playerIndex) * middleX;
    // The left player's half runs from -1.8 to 0, the other from 0 to 1.8. Each is split at its
    // middle and at a height of 1, and the margins keep points off both splits: with 0.1, the
    // right player's quadrant 0 starts at 0.99 across and 1.1 up.
    const float left = playerIndex == 0 ? -halfWidth : 0;
    const bool isRight = quadrant == 0 || quadrant == 3;
    const float x = isRight ? Rng().Between(middle + config->quadrantHorizontalMargin, left + halfWidth)
                            : Rng().Between(left, middle - config->quadrantHorizontalMargin);
    const float y = quadrant < 2 ? Rng().Between(1 + config->quadrantVerticalMargin, worldHeight)
                                 : Rng().Between(0, 1 - config->quadrantVerticalMargin);
    // A point outside of the bounds moves to their nearest edge; one inside stays.
    return colliderBounds ? colliderBounds->ClosestPoint({x, y}) : glm::vec2(x, y);
}

} // namespace Bomblin::DerivoduVevuv
