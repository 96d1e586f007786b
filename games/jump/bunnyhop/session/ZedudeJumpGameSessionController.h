#pragma once

#include "foundation/session/Session.h"
#include "foundation/session/SessionController.h"

#include <memory>

namespace BunnyHop {

// Sends every run to the backend, and keeps the best one of each level on the device.
class ZedudeJumpGameSessionController : public SessionController {
public:
    void EndSession(const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart) override;
};

} // namespace BunnyHop
