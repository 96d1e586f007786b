#pragma once

#include <optional>
#include <string>
#include <string_view>

// Values that no enumeration names are errors, which are thrown.
namespace Game::Boxing {

enum class AttackType { LightPunch, UpperCut, Kick };
enum class AttackDirection { Left, Right };
enum class AttackCastableType { LeftHand, RightHand, LeftFoot, RightFoot };
enum class AttackReceivableType { Body, Head };
enum class DefenseType { CenterSmall, CenterBigRight, Left, Right, CenterBigLeft };
enum class HitType { HitRib };

// Trigger strings are those of a fighter's Animator.

struct Attack {
    AttackType attackType {};
    AttackDirection attackDir {};

    static Attack Default(AttackType type) { return {type, AttackDirection::Right}; }

    static AttackCastableType ToAttackCastableType(AttackType type, AttackDirection dir);
    AttackCastableType attackCastableType() const { return ToAttackCastableType(attackType, attackDir); }
    Attack Next(AttackType targetType) const; // on the other side
    static bool AllowFollowUpMove() { return true; }
    std::string TriggerString() const; // "UpperCutLeft"
    std::string ToString() const;

    bool operator==(const Attack&) const = default;
};

struct Defense {
    DefenseType defenseType {};

    static Defense Default() { return {DefenseType::CenterSmall}; }
    static std::optional<Defense> AttackToDefense(const Attack& attack); // none against an unknown one

    Defense Next() const;              // all come round in turn
    std::string TriggerString() const; // "BlockLeft"
};

struct Hit {
    Attack hitByAttack;

    static HitType GetHitType() { return HitType::HitRib; }
    static std::string TriggerString() { return "HitRib"; }
};

namespace BoxingUtils {

AttackDirection Opposite(AttackDirection direction);

// In any case of letters
std::optional<AttackType> StringToAttackType(std::string_view text);
std::optional<AttackDirection> StringToAttackDirection(std::string_view text);
std::optional<Attack> AttackStringSplit(std::string_view text); // "LightPunch Left"

} // namespace BoxingUtils

} // namespace Game::Boxing
