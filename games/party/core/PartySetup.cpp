/*
 * Turns the standard set-up view for the party's number of players into one that shows a rule card
 * and has no countdown disc.
 */
#include "games/party/core/PartySetup.h"

#include "engine/audio/AudioClip.h"
#include "foundation/catalogue/SetupInstructionType.h"
#include "gameframework/ingame/setup/AnimatedSetupInstruction.h"
#include "gameframework/ingame/setup/CountdownDisc.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "games/party/core/Players.h"

namespace Bomblin {

Template<GameSetupView> PartySetupTemplate() {
    Template<GameSetupView> setup = GameSetupView::StandardTemplate(playerCount);
    setup.Change([](GameSetupView& view) {
        view.setupAnimation = AnimatedSetupInstruction::StandardTemplate();
        view.followsPlayersWhileStablizing = true;
        view.countdownDuration = 0;
        view.countdownAudio = Sound("countdown-go");
        // The disc is switched off before the reference is cleared, since its object is reached
        // through that reference.
        view.countdownDisc->object().SetActive(false);
        view.countdownDisc = {};
    });
    return setup;
}

} // namespace Bomblin
