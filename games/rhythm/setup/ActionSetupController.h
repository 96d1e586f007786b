#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "games/rhythm/setup/GameSetupStatus.h"

namespace Rhythm {

// The base of a second stage of the set-up, in which the player tries the game's move.
class ActionSetupController : public Component {
public:
    Event<> SetupSucceed;

    virtual void StartRunning() {
        setupStatus_ = GameSetupStatusValue::Started;
        isRunning_ = true;
    }

    virtual void AnnounceSetupSucceed() {
        setupStatus_ = GameSetupStatusValue::Succeed;
        SetupSucceed.Raise();
    }

    virtual void ResetAll() { isRunning_ = false; }

    GameSetupStatusValue GetSetupStatus() const { return setupStatus_; }
    void QuickSetupSucceedForDebugging() { AnnounceSetupSucceed(); }

protected:
    bool isRunning() const { return isRunning_; }

private:
    bool isRunning_ = false;
    GameSetupStatusValue setupStatus_ = GameSetupStatusValue::NotStarted;
};

} // namespace Rhythm
