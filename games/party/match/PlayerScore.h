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
    // Set by the template. Confetti, popper and stars are hidden at first.
    Ref<Label> scoreLabel;
    Ref<SceneObject> confetti; // flies up from behind the panel
    Ref<SceneObject> popper;   // stands beside the number; may be missing
    std::vector<Ref<SceneObject>> stars;
    std::vector<Ref<SceneObject>> missingStars; // in their places until then; may be missing, too

    static PlayerScore& AddTo(ElementParent parent, int playerIndex);

    void SetGameScore(int score) const;
    void SetCurrentStar(int numberOfStar) const; // hides none; after the confetti, the last one shines
    void PlayConfetti() const;
};

// "Player 1" on a pill in that player's colour.
SceneObject& AddPlayerName(ElementParent parent, int playerIndex, const Place& place);

} // namespace Bomblin::Landing
