#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "foundation/session/Session.h"
#include "gameframework/ingame/summary/JambooPartyGameSummaryView.h"
#include "games/party/core/Players.h"

#include <array>

class Label;

namespace Bomblin {

// The two scores of a minigame, over its last picture.
class BestOfNMinigameSummaryView : public JambooPartyGameSummaryView {
public:
    // Set by the template
    std::array<Ref<Label>, playerCount> playerScoreBoxes;
    Ref<Label> titleLabel;                            // may be missing
    std::array<Ref<SceneObject>, playerCount> crowns; // of whoever has the higher score; may be missing

    static Template<JambooPartyGameSummaryView> StandardTemplate();

    void SetScore(const Session& session) override;
    bool OnBackPressed() override;
};

} // namespace Bomblin
