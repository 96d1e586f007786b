/*
 * Models the objects sent as variables of mutations: access rights, users, jump-rope data and game
 * sessions. Fields are wrapped in InputField, which remembers whether they were set, and unset
 * ones are left out of the JSON. The definitions run from inner to outer, because std::optional
 * needs a complete type. At the end, SentField turns the schema's kinds of fields into these
 * types, and CreateGameSessionFieldsInput is built with it.
 */
#pragma once

#include "backend/graphql/InputField.h"
#include "backend/schema/EntityFields.h"

#include <memory>

// The objects that mutations take. An optional value may be set to nothing, which clears it.

using JsonDocument = std::shared_ptr<const Json>; // equal only to itself

struct UserACLInput {
    InputField<std::string> userId;
    // False is a value and gets written; a field never set does not appear.
    InputField<bool> read;
    InputField<bool> write;

    bool operator==(const UserACLInput&) const = default;
};

struct RoleACLInput {
    InputField<std::string> roleName;
    InputField<bool> read;
    InputField<bool> write;

    bool operator==(const RoleACLInput&) const = default;
};

struct PublicACLInput {
    InputField<bool> read;
    InputField<bool> write;

    bool operator==(const PublicACLInput&) const = default;
};

struct ACLInput {
    InputField<std::optional<std::vector<UserACLInput>>> users;
    InputField<std::optional<std::vector<RoleACLInput>>> roles;
    // The underscore is there because public is a C++ keyword; in JSON the name is "public".
    InputField<std::optional<PublicACLInput>> public_;

    bool operator==(const ACLInput&) const = default;
};

struct CreateUserFieldsInput {
    InputField<std::optional<ACLInput>> ACL;
    // Name and password hold no std::optional, so they cannot be set to null here, while
    // UpdateUserFieldsInput allows it.
    InputField<std::string> username;
    InputField<std::string> password;
    InputField<std::optional<std::string>> email;
    InputField<std::optional<bool>> emailVerified;
    // Needs no std::optional, since a shared pointer can be empty itself. Two separately made
    // documents with the same content make their owners unequal.
    InputField<JsonDocument> authData;
    InputField<std::optional<std::string>> screenNameForVidirIror;
    InputField<JsonDocument> eloRatingRecordForVidirIror;
    InputField<std::optional<std::string>> contactEmail;
    InputField<std::optional<bool>> audioChatForVidirIror;
    InputField<JsonDocument> _auth_data_anonymous;

    bool operator==(const CreateUserFieldsInput&) const = default;
};

struct UpdateUserFieldsInput {
    InputField<std::optional<ACLInput>> ACL;
    InputField<std::optional<std::string>> username;
    InputField<std::optional<std::string>> password;
    InputField<std::optional<std::string>> email;
    InputField<std::optional<bool>> emailVerified;
    InputField<JsonDocument> authData;
    InputField<std::optional<std::string>> screenNameForVidirIror;
    InputField<JsonDocument> eloRatingRecordForVidirIror;
    InputField<std::optional<std::string>> contactEmail;
    InputField<std::optional<bool>> audioChatForVidirIror;
    InputField<JsonDocument> _auth_data_anonymous;

    bool operator==(const UpdateUserFieldsInput&) const = default;
};

// Either the id of a user, or a new one.
struct UserPointerInput {
    InputField<std::optional<std::string>> link;
    // Nothing in the type prevents setting both this and link; the caller has to choose one.
    InputField<std::optional<CreateUserFieldsInput>> createAndLink;

    bool operator==(const UserPointerInput&) const = default;
};

struct CreateJumpRopeGameInfoFieldsInput {
    InputField<std::optional<ACLInput>> ACL;
    InputField<double> jumpCount;
    InputField<double> calorie;
    InputField<std::string> characterId0;
    InputField<std::optional<std::string>> characterId1;

    bool operator==(const CreateJumpRopeGameInfoFieldsInput&) const = default;
};

// Offers the same choice as UserPointerInput, for jump-rope data.
struct JumpRopeGameInfoPointerInput {
    InputField<std::optional<std::string>> link;
    InputField<std::optional<CreateJumpRopeGameInfoFieldsInput>> createAndLink;

    bool operator==(const JumpRopeGameInfoPointerInput&) const = default;
};

// See EntityFields.h.
struct SentField {
    using Text = InputField<std::optional<std::string>>;
    using RequiredText = InputField<std::string>;
    using Date = InputField<std::optional<DateTime>>;
    using Number = InputField<std::optional<double>>;
    using Boolean = InputField<std::optional<bool>>;
    // User gets UserPointerInput and whatever else gets JumpRopeGameInfoPointerInput. A pointer to
    // a third entity would compile with the wrong input, so extend the condition first.
    template <class Entity>
    using Pointer =
        InputField<std::optional<std::conditional_t<std::is_same_v<Entity, GraphQLCodeGen::Types::User>,
            UserPointerInput, JumpRopeGameInfoPointerInput>>>;
    // Required pointers keep the std::optional inside, so the type does not enforce that one is
    // given.
    template <class Entity> using RequiredPointer = Pointer<Entity>;
};

struct AccessInput {
    InputField<std::optional<ACLInput>> ACL;

    bool operator==(const AccessInput&) const = default;
};

// Joins the access rights to the session's fields. A field set to nothing equals one never set,
// although the first is written as null and the second is not written.
struct CreateGameSessionFieldsInput
    : Joined<AccessInput, GraphQLCodeGen::Types::GameSessionFields<SentField>> {
    bool operator==(const CreateGameSessionFieldsInput&) const = default;
};
