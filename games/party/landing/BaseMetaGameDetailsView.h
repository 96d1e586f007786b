#pragma once

#include "engine/scene/Ref.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/View.h"
#include "games/party/landing/PartyMetaGameTile.h"

#include <memory>
#include <vector>

namespace Bomblin::Landing {

// A screen from which a metagame, or one of its minigames, is started.
class BaseMetaGameDetailsView : public View {
public:
    // Set before it starts
    Ref<PartyMetaGameTile> tile;
    std::vector<std::shared_ptr<ActivityBase>> miniGames;

    AsyncMessageBroker<std::shared_ptr<ActivityBase>> onTapStart;
    AsyncMessageBroker<> onTapClose;

    void TapStartButton() { onTapStart.Publish(tile->game); }
    void TapCloseButton() { onTapClose.Publish(); }

    bool OnBackPressed() override {
        TapCloseButton();
        return false;
    }
};

} // namespace Bomblin::Landing
