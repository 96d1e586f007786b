#pragma once

#include "backend/ParseGraphQLManager.h"

// Sends an ended session to the backend. That may take longer than the game's scene is there; if it fails,
// the session is lost.
//
//     Forget(SaveSession(ParseGraphQLManager::instance().CreateSession(...)));
Task<void> SaveSession(ParseGraphQLManager::Results<CreateGameSessionResult> request);
