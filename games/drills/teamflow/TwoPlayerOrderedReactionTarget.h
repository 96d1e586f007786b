/*
 * Marks scene objects with a component that holds their kind, so that other code can ask for the
 * kind through static helpers without knowing how the object was built.
 */
#pragma once

#include "engine/scene/SceneObject.h"

#include <optional>

namespace TeamFlow {

// Tells a target with a number from a bonus target.
class TwoPlayerOrderedReactionTarget : public Component {
public:
    enum class TargetType { OrderedTarget, BonusTarget };

    TargetType type = TargetType::OrderedTarget;

    static void AddType(SceneObject& target, TargetType type) {
        target.Add<TwoPlayerOrderedReactionTarget>().type = type;
    }

    // An object without the marker gives an empty optional, which equals neither kind, so IsType
    // is then false for both.
    static std::optional<TargetType> GetType(const SceneObject& target) {
        const Ref<TwoPlayerOrderedReactionTarget> marker = target.Find<TwoPlayerOrderedReactionTarget>();
        return marker ? std::optional(marker->type) : std::nullopt;
    }

    static bool IsType(const SceneObject& target, TargetType type) { return GetType(target) == type; }
};

} // namespace TeamFlow
