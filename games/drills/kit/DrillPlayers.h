#pragma once

#include "gameframework/kit/body/PlayerTemplate.h"

class ARGameCore;

// The body of a player of that game, over its camera's picture.
PoseFollower& AddPlayer(SceneObject& game, ARGameCore& core, const PlayerOptions& options = {});

// "Player1" and "Player2", tagged so, one for each side, who know which room their trunks and arms take.
std::vector<Ref<SceneObject>> AddTwoPlayers(SceneObject& game, ARGameCore& core);

// For what the rule shows when play begins.
template <class T> T& AddHidden(const Template<T>& part, SceneObject& game) {
    T& added = part.Instantiate(game);
    added.object().SetActive(false);
    return added;
}
