/*
 * Describes the user update: an id and the fields to change go out, and a reference to the user
 * comes back.
 */
#pragma once

#include "backend/generated/InputTypes.h"
#include "backend/graphql/Document.h"

#include <optional>
#include <string>
#include <string_view>

struct UserEntity;

// With objectId as the sole selected field, the store keeps the username and createdAt it already
// had for this user.
struct UpdateUser_UpdateUser_User_User {
    using Entity = UserEntity;

    std::string objectId;

    bool operator==(const UpdateUser_UpdateUser_User_User&) const = default;
};

struct UpdateUser_UpdateUser_UpdateUserPayload {
    static constexpr std::string_view typeName = "UpdateUserPayload";

    UpdateUser_UpdateUser_User_User user;

    bool operator==(const UpdateUser_UpdateUser_UpdateUserPayload&) const = default;
};

struct UpdateUserResult {
    std::optional<UpdateUser_UpdateUser_UpdateUserPayload> updateUser;

    bool operator==(const UpdateUserResult&) const = default;
};

// Changes what the backend holds of a user.
struct UpdateUserMutation {
    using Result = UpdateUserResult;
    static const Document document;

    std::string id;
    UpdateUserFieldsInput input;
};
