/*
 * Turns key presses into one debug command per frame, and sends it only if it would do something;
 * production builds ignore the keys.
 */
#include "games/pong/run/VidirIrorGameDebugCommandManager.h"

#include "engine/input/Keys.h"
#include "foundation/configuration/Utils.h"
#include "games/pong/run/QuantumRunnerManager.h"

namespace VidirIror {

void VidirIrorGameDebugCommandManager::OnFrame() {
    if (Utils::isProduction())
        return;
    VidirIrorDebugCommand command {WentDown(Key::Digit1), WentDown(Key::Digit2)};
    // The last key wins: with 8 and 0 pressed in the same frame, the score is 1, not 101.
    for (const auto& [key, score] : {std::pair(Key::Digit8, 100), {Key::Digit9, 10}, {Key::Digit0, 1}}) {
        if (WentDown(key))
            command.addPlayer1Score = score;
    }
    if (command.addPlayer1GamePoint || command.addPlayer2GamePoint || command.addPlayer1Score > 0)
        quantumRunnerManager->SendCommand(command);
}

} // namespace VidirIror
