/*
 * Play looks at all burrs of the scene anew each time and sorts those that count into two flags,
 * which then set the two exercises. Nothing is remembered between calls, so once a burr has come
 * off, the next call no longer exercises for it.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/minigames/shakeitoff/ShakeItOffGameConfig.h"
#include "games/party/minigames/shakeitoff/StickyAttacker.h"

#include <algorithm>

namespace Bomblin::ShakeItOff {

// Shakes all over while it has a burr, and runs on the spot if one is on a knee.
class ShakeItOffDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override {
        bool hasOneOnKnee = false;
        bool hasOneElsewhere = false;
        for (const Ref<StickyAttacker>& burr : ActiveScene().FindAllInChildren<StickyAttacker>()) {
            const AttackerConfig& place = burr->config();
            // A burr in flight or on the other player asks for nothing.
            const bool isOwn =
                place.playerIndex == playerIndex && burr->state() == StickyAttackerState::AttachedToTarget;
            const bool isOnKnee =
                place.nodeLabel == NodeKey::LeftKnee || place.nodeLabel == NodeKey::RightKnee;
            if (isOwn && HasNoticed(*burr))
                (isOnKnee ? hasOneOnKnee : hasOneElsewhere) = true;
        }
        const float vigor = std::min(1.f, skill().quickness);
        // Both are set in each call, so that an exercise without a burr goes back to 0.
        body().Do(Exercise::Run, hasOneOnKnee ? vigor : 0);
        body().Do(Exercise::Shake, hasOneElsewhere ? vigor : 0);
    }
};

} // namespace Bomblin::ShakeItOff
