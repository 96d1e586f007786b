#pragma once

#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"
#include "gameframework/kit/body/CustomLabel.h"

#include <array>

// The two players of the party. Index 0 is at the left of the screen, in sun; index 1 at the right, in
// magenta. The world is 2 units high with the floor at y = 0, and the line between the players is x = 0.
namespace Bomblin {

constexpr int playerCount = 2;
constexpr std::array<int, playerCount> bothPlayers {0, 1};

constexpr float worldHeight = 2;
constexpr float worldWidth = worldHeight * 16 / 9;

constexpr int OpponentOf(int playerIndex) { return 1 - playerIndex; }
constexpr float SideOf(int playerIndex) { return playerIndex == 0 ? -1.f : 1.f; } // the sign of x
constexpr Color PlayerColor(int playerIndex) { return playerIndex == 0 ? Look::sun : Look::magenta; }
constexpr Color TextColorOn(int playerIndex) { return playerIndex == 0 ? Look::ink : white; }

constexpr CustomLabel::Key PlayerKey(int playerIndex) {
    return playerIndex == 0 ? CustomLabel::Key::Player1 : CustomLabel::Key::Player2;
}

inline bool HasLabel(const SceneObject& object, CustomLabel::Key key) {
    const Ref<CustomLabel> labels = object.Find<CustomLabel>();
    return labels && labels->HasLabel(key);
}

inline bool IsHand(const SceneObject& object) {
    return HasLabel(object, CustomLabel::Key::LeftHand) || HasLabel(object, CustomLabel::Key::RightHand);
}

} // namespace Bomblin
