#pragma once

#include "engine/scene/SceneObject.h"

class ScoreController;

namespace ReactionDuel {

class TwoPlayerScoreController : public Component {
public:
    std::vector<Ref<ScoreController>> scoreControllers; // of "Player1" and "Player2"
    Ref<SceneObject> canvas;                            // shows them
};

} // namespace ReactionDuel
