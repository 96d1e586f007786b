/*
 * Gives the anonymous login its variables and the nested shape in which AnswerReader reads the
 * answer: payload, viewer, then user and session token.
 */
#pragma once

#include "backend/graphql/Document.h"
#include "engine/core/DateTime.h"
#include "engine/storage/Json.h"

#include <optional>
#include <string>
#include <string_view>

struct UserEntity;

// Having an Entity, the user is written to the store under its id, and ReadEntity gives that id
// back in its place.
struct LogInAnonymously_LogInWith_Viewer_User_User {
    using Entity = UserEntity;

    std::string objectId;
    std::optional<std::string> username;
    DateTime createdAt;

    bool operator==(const LogInAnonymously_LogInWith_Viewer_User_User&) const = default;
};

struct LogInAnonymously_LogInWith_Viewer_Viewer {
    // ReadObject compares this with the answer's "__typename" and throws NotSupportedError if they
    // differ.
    static constexpr std::string_view typeName = "Viewer";

    LogInAnonymously_LogInWith_Viewer_User_User user;
    std::string sessionToken;

    bool operator==(const LogInAnonymously_LogInWith_Viewer_Viewer&) const = default;
};

struct LogInAnonymously_LogInWith_LogInWithPayload {
    static constexpr std::string_view typeName = "LogInWithPayload";

    LogInAnonymously_LogInWith_Viewer_Viewer viewer;

    bool operator==(const LogInAnonymously_LogInWith_LogInWithPayload&) const = default;
};

struct LogInAnonymouslyResult {
    // Optional, so an answer without this member reads as empty instead of throwing
    // MissingValueError.
    std::optional<LogInAnonymously_LogInWith_LogInWithPayload> logInWith;

    bool operator==(const LogInAnonymouslyResult&) const = default;
};

// Logs in with an identifier that the device made up; the first time, that makes the account.
struct LogInAnonymouslyMutation {
    using Result = LogInAnonymouslyResult;
    static const Document document;

    Json authData;
};
