#pragma once

#include "engine/scene/Component.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/session/Session.h"

class ActivityBase;

// Makes the record of a game when it begins, and ends it. The controllers of the games derive from this one
// to complete and save it.
class SessionController : public Component {
public:
    struct SessionCreatedEvent {
        std::shared_ptr<Session> session;
    };

    struct SessionEndedEvent {
        std::shared_ptr<Session> session; // not complete yet
        bool isEndedCompletely = false;   // the player has not stopped it
        bool isRestart = false;           // it was played again
    };

    AsyncMessageBroker<SessionCreatedEvent> sessionCreated;
    AsyncMessageBroker<SessionEndedEvent> sessionEnded;

    virtual std::shared_ptr<Session> CreateSession(const ActivityBase& activity);
    virtual void EndSession(const std::shared_ptr<Session>& session, bool isEndedCompletely, bool isRestart);
};
