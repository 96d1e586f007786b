/*
 * Shows either a player's two hammers or the merged one, and switches between them when the
 * hammers report that they were brought together or parted. isMerged_ guards both handlers, since
 * two hammers report the same merge and the second report must change nothing. A merge ends when
 * they part, or, if the config says so, when its time is up.
 */
#include "games/party/minigames/nailedit/PlayerHammers.h"

namespace Bomblin::NailedIt {

void PlayerHammers::OnStart() {
    // Comes before the check of the config, so that the big hammer is hidden even where merging is
    // off.
    SetMerged(false);
    if (!config->enableMergeHammers)
        return;
    for (const Ref<SingleHammerBehaviour>& hammer : hammers) {
        hammer->onBeginMerge.Subscribe(*this, [this] { HandleBeginMerge(); });
        hammer->onCancelMerge.Subscribe(*this, [this] { HandleCancelMerge(); });
    }
}

void PlayerHammers::ActivateForPlayer(int playerIndex) const {
    for (const Ref<SingleHammerBehaviour>& hammer : hammers) {
        hammer->TeleportToInputNode();
        hammer->ActivateHands(playerIndex);
    }
}

void PlayerHammers::HandleBeginMerge() {
    if (isMerged_)
        return;
    audioSource->PlayOnce(config->hammerMergeSfx);
    SetMerged(true);
    // The hammers themselves stay in their Merged state when the time is up, so they have to part
    // before they can merge again.
    if (config->mergingBehaviour == MergingBehaviour::Time)
        CallAfter(config->superHammerDuration, [this] { SetMerged(false); });
}

void PlayerHammers::HandleCancelMerge() {
    if (!isMerged_)
        return;
    CancelCalls(); // or the time of this merge would end the next
    audioSource->PlayOnce(config->hammerUnmergeSfx);
    SetMerged(false);
}

void PlayerHammers::SetMerged(bool isMerged) {
    isMerged_ = isMerged;
    // Toggle switches just the image of a single hammer, which goes on watching for the parting
    // while it is hidden.
    for (const Ref<SingleHammerBehaviour>& hammer : hammers)
        hammer->Toggle(!isMerged);
    mergedHammer->Toggle(isMerged);
}

} // namespace Bomblin::NailedIt
