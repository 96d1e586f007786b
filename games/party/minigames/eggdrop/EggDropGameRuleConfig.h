#pragma once

namespace Bomblin::EggDrop {

struct EggDropGameRuleConfig {
    float widthToHeightAspectRatio = 0.6f; // of a standing player

    // Shares of the standing height
    float squatHeightMultiplier = 0.7f; // down to which the nose must come
    float squatHeightMargin = 0.1f;
    float standingRectTopExtrusionLimit = 0.2f; // that may be above the picture
    float standingRectBottomExtrusionLimit = 0;

    bool enableMultipleEggsRequired = false; // large baskets want two
};

} // namespace Bomblin::EggDrop
