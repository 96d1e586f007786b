/*
 * Holds the rules that link boxing moves to each other: the limb an attack uses, the attack that
 * follows it, the defense that answers it, and the strings that name them. An unknown value is one
 * for which NameOf gives an empty name; it makes a function throw, or return nothing where the
 * result is optional. Trigger strings are built from the enumerators' names, so renaming one
 * changes the trigger as well.
 */
#include "games/drills/melee/boxing/BoxingMoves.h"

#include "engine/core/Names.h"

#include <fmt/format.h>

#include <algorithm>

namespace Game::Boxing {

static bool AreNamed(AttackType type, AttackDirection dir) {
    return !NameOf(type).empty() && !NameOf(dir).empty();
}

AttackCastableType Attack::ToAttackCastableType(AttackType type, AttackDirection dir) {
    using enum AttackCastableType;
    if (!AreNamed(type, dir))
        throw std::invalid_argument(fmt::format(
            "Unexpected attackType ({}) and attackDir ({}) combination", NameOf(type), NameOf(dir)));
    const bool isLeft = dir == AttackDirection::Left;
    // Punches and uppercuts both use the hand of their side; only the kick uses a foot.
    if (type == AttackType::Kick)
        return isLeft ? LeftFoot : RightFoot;
    return isLeft ? LeftHand : RightHand;
}

// A right light punch followed by Kick gives a left kick. The direction is checked first so that
// the error speaks of the attack, before Opposite would throw its own.
Attack Attack::Next(AttackType targetType) const {
    if (NameOf(attackDir).empty())
        throw std::out_of_range("Unknown Attack Direction");
    return {targetType, BoxingUtils::Opposite(attackDir)};
}

std::string Attack::TriggerString() const {
    if (!AreNamed(attackType, attackDir))
        throw std::out_of_range("Unknown attack combination");
    return fmt::format("{}{}", NameOf(attackType), NameOf(attackDir));
}

std::string Attack::ToString() const {
    return fmt::format("[Attack] attackType = {}, attackDir = {}, attackCastableType = {}",
        NameOf(attackType), NameOf(attackDir), NameOf(attackCastableType()));
}

std::optional<Defense> Defense::AttackToDefense(const Attack& attack) {
    if (!AreNamed(attack.attackType, attack.attackDir))
        return {};
    // An uppercut is answered on the opposite side and a kick on the same one: a left uppercut
    // gives Right, a left kick CenterBigLeft. Light punches get the default, CenterSmall.
    const bool isLeft = attack.attackDir == AttackDirection::Left;
    if (attack.attackType == AttackType::UpperCut)
        return Defense {isLeft ? DefenseType::Right : DefenseType::Left};
    if (attack.attackType == AttackType::Kick)
        return Defense {isLeft ? DefenseType::CenterBigLeft : DefenseType::CenterBigRight};
    return Default();
}

Defense Defense::Next() const {
    using enum DefenseType;
    // The order of the turns, which differs from that of the enumeration. A type missing here
    // would be reported as unknown.
    static constexpr DefenseType order[] = {CenterSmall, Left, Right, CenterBigRight, CenterBigLeft};
    const auto index = std::size_t(std::find(std::begin(order), std::end(order), defenseType) - order);
    if (index == std::size(order))
        throw std::out_of_range("Unknown defense type");
    // The remainder closes the circle: from CenterBigLeft at index 4, 5 % 5 leads back to
    // CenterSmall.
    return {order[(index + 1) % std::size(order)]};
}

std::string Defense::TriggerString() const {
    if (NameOf(defenseType).empty())
        throw std::out_of_range("Unknown defense type");
    return fmt::format("Block{}", NameOf(defenseType));
}

namespace BoxingUtils {

// Counts up from zero until a number has no name, so the enumeration must be numbered from zero
// without gaps; anything beyond a gap would not be found.
template <class Enumeration> static std::optional<Enumeration> ValueNamed(std::string_view text) {
    // Taken as unsigned char because std::tolower is undefined for negative values other than EOF.
    const auto isSameLetter = [](unsigned char one, unsigned char other) {
        return std::tolower(one) == std::tolower(other);
    };
    for (int number = 0; !NameOf(Enumeration(number)).empty(); ++number) {
        const std::string_view name = NameOf(Enumeration(number));
        // With both ends given, std::equal also compares lengths, so "Lef" does not match "Left".
        if (std::equal(name.begin(), name.end(), text.begin(), text.end(), isSameLetter))
            return Enumeration(number);
    }
    return {};
}

AttackDirection Opposite(AttackDirection direction) {
    // Without this check, an unknown direction would quietly come out as Left.
    if (NameOf(direction).empty())
        throw std::logic_error("Unknown attack direction");
    return direction == AttackDirection::Left ? AttackDirection::Right : AttackDirection::Left;
}

std::optional<AttackType> StringToAttackType(std::string_view text) { return ValueNamed<AttackType>(text); }

std::optional<AttackDirection> StringToAttackDirection(std::string_view text) {
    return ValueNamed<AttackDirection>(text);
}

std::optional<Attack> AttackStringSplit(std::string_view text) {
    const std::size_t space = text.find(' ');
    if (space == std::string_view::npos)
        return {};
    const std::optional<AttackType> type = StringToAttackType(text.substr(0, space));
    // Everything after the first space must be the direction. A second space would stay in front
    // of the name, and nothing would match.
    const std::optional<AttackDirection> direction = StringToAttackDirection(text.substr(space + 1));
    if (!type || !direction)
        return {};
    return Attack {*type, *direction};
}

} // namespace BoxingUtils

} // namespace Game::Boxing
