#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/scores/IScoreType.h"
#include "games/party/scores/JambooScoreChange.h"

#include <memory>
#include <optional>

class Scoreboard;

namespace Bomblin {

// Shows the score of one player. The rule makes and changes the score, and tells this of it.
class JambooPartyScoreController : public Component {
public:
    // Set by the scene
    Ref<Scoreboard> scoreboard;
    Template<JambooScoreChange> scoreChangeTemplate; // may be missing

    Event<int, int> scoreUpdated; // the new value, and the change

    int score() const { return currentScore_ ? currentScore_->value() : 0; }

    void SetScore(std::shared_ptr<const IScoreType> currentScore, bool updateUI);

    // After a change. If that had a place in the world, it floats up from there.
    void UpdateScore(std::shared_ptr<const IScoreType> currentScore, std::optional<glm::vec2> position = {});

private:
    std::shared_ptr<const IScoreType> currentScore_;
};

} // namespace Bomblin
