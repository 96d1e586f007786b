/*
 * Gives the texts for the enumerations, with the value as index into a list, so each list must
 * keep the order of its enumeration.
 */
#include "games/drills/melee/sword/SlayAttackUtils.h"

#include <stdexcept>

namespace Game::SlayAttack::SlayAttackUtils {

// A negative value becomes a huge index in the cast, so the one comparison catches it as well. The
// exception carries the name of the parameter.
template <class Enumeration>
static std::string TextOf(
    Enumeration value, std::initializer_list<const char*> texts, const char* parameter) {
    const auto index = std::size_t(value);
    if (index >= texts.size() || !texts.begin()[index])
        throw std::out_of_range(parameter);
    return texts.begin()[index];
}

std::string AttackTypeToString(AttackType attackType) {
    return TextOf(attackType,
        {"SlashLeftToRight", "SlashRightToLeft", "TwoHandLeftRightMove", "Kicking", "SwordCasting"},
        "attackType");
}

std::string AttackableTypeToString(AttackableType type) {
    return TextOf(type, {"Paladin Head", "Paladin Body", "Paladin Shield"}, "type");
}

std::string EquipmentTypeToString(EquipmentType type) {
    return TextOf(type,
        {"Paladin Sword", "Paladin Projectile", "Paladin Shield", "Paladin Helmet", "Paladin Kick"}, "type");
}

std::string CharacterRoleToString(CharacterRole role) {
    // The null entry keeps the later roles at their index, and makes None throw.
    return TextOf(role, {nullptr, "Main Character", "BasicMeleeEnemy"}, "role");
}

std::string CharacterStateToString(CharacterState state) {
    return TextOf(state, {"Idle", "Attack", "Shield Up", "Walk Forward", "Dying", "Dead"}, "state");
}

} // namespace Game::SlayAttack::SlayAttackUtils
