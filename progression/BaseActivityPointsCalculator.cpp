/*
 * Turns a game's base points into activity points: capped, raised by the active mods and rounded
 * up.
 */
#include "progression/BaseActivityPointsCalculator.h"

#include "progression/mods/ModManager.h"

#include <algorithm>
#include <cmath>

float BaseActivityPointsCalculator::GetActivityPointPerBasePoint() {
    const std::shared_ptr<ModCatalog> catalog = ModManager::Instance()->GetModCatalog(gameId);
    const float modPoints = catalog ? float(catalog->activeModsActivityPointsMultiplier()) : 0;
    // Without a catalog the factor is 1. With a maxGameBasePoints of 100, 10 mod points would make
    // 1.1.
    return (std::min(modPoints, maxModBasePoints) + maxGameBasePoints) / maxGameBasePoints;
}

int BaseActivityPointsCalculator::ActivityPointsFor(float basePoints) {
    constexpr float roundingError = 1e-4f; // 10 x 1.1 must not come to 12
    const float capped = std::min(basePoints, maxGameBasePoints);
    // Too few points earn nothing, whatever the mods add.
    if (capped < minBasePointsRequired)
        return 0;
    return int(std::ceil(capped * GetActivityPointPerBasePoint() - roundingError));
}
