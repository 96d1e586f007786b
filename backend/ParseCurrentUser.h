#pragma once

#include "backend/EloRatingRecord.h"

#include <optional>
#include <string>

struct UpdateUserFieldsInput;

// The account of this installation at the backend. The fields are stored under their names.
struct ParseCurrentUser {
    std::string sessionToken; // whoever has it is this user: never log it
    std::string userId;
    std::optional<std::string> username;
    std::optional<EloRatingRecord> eloRatingRecordForVidirIror;
    std::optional<std::string> screenNameForVidirIror;
    std::optional<bool> audioChatForVidirIror;
    std::optional<std::string> contactEmail;

    // What is sent to save the user.
    UpdateUserFieldsInput ToUpdateUserFieldsInput() const;

    bool operator==(const ParseCurrentUser&) const = default;
};
