/*
 * Describes the logout mutation and the payload it gives back.
 */
#pragma once

#include "backend/graphql/Document.h"

#include <optional>
#include <string>
#include <string_view>

struct LogOut_LogOut_LogOutPayload {
    static constexpr std::string_view typeName = "LogOutPayload";

    std::optional<std::string> clientMutationId;

    bool operator==(const LogOut_LogOut_LogOutPayload&) const = default;
};

struct LogOutResult {
    std::optional<LogOut_LogOut_LogOutPayload> logOut;

    bool operator==(const LogOutResult&) const = default;
};

// Ends the session of the logged-in user.
struct LogOutMutation {
    using Result = LogOutResult;
    // The text declares no variables, so the struct has no data members to send along with it.
    static const Document document;
};
