/*
 * Names the kinds of attacks, states, roles and parts that the sword game shares, with their texts
 * and a small vector helper.
 */
#pragma once

#include <glm/glm.hpp>

#include <string>

namespace Game::SlayAttack {

// The values of these enumerations are indices into the lists in SlayAttackUtils.cpp, so adding or
// moving one means changing the list too.
enum class AttackType { SlashLeftToRight, SlashRightToLeft, TwoHandLeftRightMove, Kicking, SwordCasting };
enum class CharacterState { Idle, Attack, ShieldUp, WalkForward, Dying, Dead };
enum class CharacterRole { None, MainCharacter, BasicMeleeEnemy };
enum class EquipmentType { PaladinSword, PaladinProjectile, PaladinShield, PaladinHelmet, PaladinKick };
enum class AttackableType { PaladinHead, PaladinBody, PaladinShield };

// These throw for a value without a text.
namespace SlayAttackUtils {

std::string AttackTypeToString(AttackType attackType); // also the trigger of its animation
std::string AttackableTypeToString(AttackableType type);
std::string EquipmentTypeToString(EquipmentType type);
std::string CharacterRoleToString(CharacterRole role);
std::string CharacterStateToString(CharacterState state);

// Drops the height, so that lengths and directions are measured along the floor.
inline glm::vec3 RemoveY(const glm::vec3& position) { return {position.x, 0, position.z}; }

} // namespace SlayAttackUtils

} // namespace Game::SlayAttack
