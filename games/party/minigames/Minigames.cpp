/*
 * Gathers the descriptions of the minigames into one list. It is built at the first call and kept
 * from then on, so callers share the same vector instead of getting copies. A new minigame needs
 * its header above and its line below; the parameterised test takes its cases from this list, so
 * it covers the new entry, too.
 */
#include "games/party/minigames/Minigames.h"

#include "games/party/minigames/chopperrace/ChopperRace.h"
#include "games/party/minigames/copycat/CopyCat.h"
#include "games/party/minigames/dirtydigger/DirtyDigger.h"
#include "games/party/minigames/duckthegoose/DuckTheGoose.h"
#include "games/party/minigames/eggdrop/EggDrop.h"
#include "games/party/minigames/holepatcher/HolePatcher.h"
#include "games/party/minigames/icebreaker/IceBreaker.h"
#include "games/party/minigames/nailedit/NailedIt.h"
#include "games/party/minigames/rocketwrangler/RocketWrangler.h"
#include "games/party/minigames/shakeitoff/ShakeItOff.h"
#include "games/party/minigames/slapfish/SlapFish.h"

namespace Bomblin {

const std::vector<Minigame>& Minigames() {
    static const std::vector<Minigame> minigames {
        // One line for each.
        IceBreaker::Describe(),
        SlapFish::Describe(),
        ChopperRace::Describe(),
        EggDrop::Describe(),
        NailedIt::Describe(),
        DedoVuva::Describe(),
        DerivoduVevuv::Describe(),
        DirtyDigger::Describe(),
        CopyCat::Describe(),
        ShakeItOff::Describe(),
        RocketWrangler::Describe(),
    };
    return minigames;
}

} // namespace Bomblin
