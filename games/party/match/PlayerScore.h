#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Place.h"

#include <vector>

class Label;

namespace Bomblin::Landing {

// The rounds that one player has won, as a number and as stars.
class PlayerScore : public Component {
public:
    // Set by the template. Confetti and stars are hidden at first.
    Ref<Label> scoreLabel;
    Ref<SceneObject> confetti;
    std::vector<Ref<SceneObject>> stars;

    static PlayerScore& AddTo(ElementParent parent, int playerIndex);

    void SetGameScore(int score) const;
    void SetCurrentStar(int numberOfStar) const; // hides none
    void PlayConfetti() const { confetti->SetActive(true); }
};

// "Player 1" on a pill in that player's colour.
SceneObject& AddPlayerName(ElementParent parent, int playerIndex, const Place& place);

} // namespace Bomblin::Landing
