/*
 * Turns blows into nail movement and points. When a player's arms are first seen, their hammers
 * and nails wake up. From then on a blow goes through HandleNailHit to CreditHits, which moves
 * both twins, and a nail that is all in comes back as nailHammered and is scored by WinNail. Both
 * subscriptions last as long as hitting_, so ending it stops blows and wins together.
 */
#include "games/party/minigames/nailedit/NailedItGameRule.h"

#include "games/party/scores/PointsScore.h"

#include <algorithm>

namespace Bomblin::NailedIt {

constexpr float secondsToSeeLastNails = 1;

void NailedItGameRule::StartGame() {
    SetupScores<PointsScore>(true);
    StartTimer(config->gameDuration);
}

void NailedItGameRule::HandlePoseDetected(const PoseDetection& detection) {
    for (int playerIndex = 0; playerIndex < config->numberOfPlayers; ++playerIndex)
        if (!activatedColliderForPlayer_[playerIndex] && AreArmsDetected(detection, playerIndex))
            Activate(playerIndex);
    if (workbench)
        PlaceWorkbench();
}

void NailedItGameRule::Activate(int playerIndex) {
    activatedColliderForPlayer_[playerIndex] = true;
    playerHammers[playerIndex]->ActivateForPlayer(playerIndex);
    woodPlank->SetActive(true);

    NailsContainer& nails = *playerNails[playerIndex];
    nails.nailHit.Subscribe(hitting_, [this](int owner, int nailIndex, float swingHeight) {
        HandleNailHit(owner, nailIndex, swingHeight);
    });
    nails.nailHammered.Subscribe(hitting_, [this](int owner, glm::vec3 position) {
        WinNail(owner, position);
        // Twins are decided together and count as one, so three wins end a game with six nails.
        if (nailsSet_ == config->numberOfNails)
            gameCore->EnterEnding();
    });
    // Comes last, so that the rule is already listening when the nails can be hit.
    nails.ShowNails();
}

// The farther from the camera players stand, the higher they are in the picture. Without a higher plank, they
// would have to hammer at their feet.
void NailedItGameRule::PlaceWorkbench() const {
    const auto topFor = [this](int playerIndex) {
        return PlaceFor(playerNails[playerIndex]->nose, {0, config->plankTop}).y;
    };
    // The lower of the two heights is used, so that neither player gets a plank above their own,
    // and it does not sink below the usual one. Heights of 0.6 and 0.5 give 0.5, and the bench
    // rises by 0.08.
    const float top = std::max(config->plankTop, std::min(topFor(0), topFor(1)));
    workbench->transform().SetPosition({0, top - config->plankTop, 0});
}

void NailedItGameRule::HandleNailHit(int playerIndex, int nailIndex, float swingHeight) {
    const int weight = playerHammers[playerIndex]->isMerged() ? config->onHitBothHandsMultiplier : 1;
    const int swing = swingHeight >= config->hammerDistanceFor2Points ? 2 : 1;
    CreditHits(playerIndex, nailIndex, weight * swing);
}

void NailedItGameRule::CreditHits(int playerIndex, int nailIndex, int hits) {
    playerNails[playerIndex]->UpdateNailDepth(nailIndex, hits);
    // Keeps the twins opposite: +3 in one row is -3 in the other. HandleTimeUp relies on this and
    // reads the first row alone.
    playerNails[OpponentOf(playerIndex)]->UpdateNailDepth(nailIndex, -hits);
    PlayEffect(config->nailHitSfx);
}

void NailedItGameRule::WinNail(int playerIndex, glm::vec2 position) {
    ChangeScore(playerIndex, 1, position);
    PlayEffect(config->nailFullyHammeredSfx);
    ++nailsSet_;
    TakeSalientThumbnail(Capture::Processed);
}

void NailedItGameRule::HandleTimeUp() {
    // Ended before the last nails are driven in below; otherwise each would also report itself as
    // hammered and be scored twice.
    hitting_.End();
    for (const NailsContainer::NailSetStatus& status : playerNails[0]->GetNailSetStatus()) {
        if (status.isComplete || status.positionY == 0)
            continue;
        const int winner = status.positionY > 0 ? 0 : 1;
        // The full way from all out to all in is enough wherever the nail leans. A nail at 0
        // favors nobody and was skipped above.
        CreditHits(winner, status.nailIndex, config->numberOfHitsToSet);
        WinNail(winner, playerNails[winner]->nails[status.nailIndex]->GetColliderTopCenter());
    }
    CallAfter(secondsToSeeLastNails, [this] { gameCore->EnterEnding(); });
}

} // namespace Bomblin::NailedIt
