#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>
#include <string>

class Label;
class Session;
class UIImage;

// Who flew longest.
class FlappyJumpSummaryViewSection : public Component {
public:
    // Set by the template
    Ref<SceneObject> winnerSection; // shown if somebody has won
    Ref<UIImage> winnerImage;
    Ref<UIImage> thumbnail;
    Ref<Label> winnerText;
    // Of a player's character, as in its pictures. Without it the winner's picture stays as it is.
    std::function<std::string(int playerIndex)> characterName;

    void ShowWinner(const Session& session);
    void SetWinnerSurvivalTime(float seconds);
};
