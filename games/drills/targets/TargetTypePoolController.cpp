/*
 * Hands out the round configurations below its object in random order. GetNext takes from the
 * front and refills through ResetPool when the pool is empty, so a new configuration joins in with
 * the next shuffle.
 */
#include "games/drills/targets/TargetTypePoolController.h"

#include "engine/core/Random.h"
#include "games/drills/targets/TargetTypeConfig.h"

void TargetTypePoolController::ResetPool() {
    pool_ = object().FindAllInChildren<TargetTypeConfig>();
    if (pool_.empty())
        throw std::logic_error("No available target pool config!");
    Rng().Shuffle(pool_);
}

Ref<TargetTypeConfig> TargetTypePoolController::GetNext() {
    if (pool_.empty())
        ResetPool();
    const Ref<TargetTypeConfig> next = pool_.front();
    pool_.erase(pool_.begin());
    return next;
}
