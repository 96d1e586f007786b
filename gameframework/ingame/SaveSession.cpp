/*
 * Waits for the backend's answer to a session and logs a failure instead of passing it on.
 */
#include "gameframework/ingame/SaveSession.h"

#include "backend/generated/CreateGameSession.h"
#include "engine/core/World.h"
#include "foundation/Logger.h"

Task<void> SaveSession(ParseGraphQLManager::Results<CreateGameSessionResult> request) try {
    // Holds back quitting until this coroutine ends, be it with an answer or an error.
    const Lifetime saving = World::Current().application.DelayQuit();
    const auto answer = co_await First(request);
    answer.ThrowIfErrors();
} catch (const std::exception& error) {
    Logger::LogError("Failed to save session: " + std::string(error.what()));
}
