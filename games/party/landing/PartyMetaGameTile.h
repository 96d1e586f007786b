#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/text/LocalizedString.h"
#include "games/party/art/Sketch.h"

#include <memory>
#include <vector>

class ActivityBase;
class Label;

namespace Bomblin::Landing {

class BaseMetaGameDetailsView;
class BaseMetaGameViewManager;

// A way to play the party's minigames: a card of the carousel.
class PartyMetaGameTile : public Component {
public:
    std::shared_ptr<ActivityBase> game; // with the id Placeholder, the tile only opens a survey
    std::vector<std::shared_ptr<ActivityBase>> miniGames;
    Template<BaseMetaGameViewManager> viewManager;       // without one, it starts nothing
    Template<BaseMetaGameDetailsView> metaGamePopupView; // without one, it starts at once
    LocalizedString shortInstruction;                    // below the carousel
    LocalizedString longInstruction;                     // in the popup
    LocalizedString durationString;
    int numberOfPlayers = 2;
    Ref<Label> gameDurationLabel;

    // What is seen of it, 660 x 500: the art has its origin in the middle.
    void AddCard(const Sketch& art);

    static constexpr glm::vec2 cardSize {660, 500};

protected:
    void OnStart() override;
};

} // namespace Bomblin::Landing
