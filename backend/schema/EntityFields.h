#pragma once

#include "engine/core/Fields.h"

// The own fields of the backend's classes. What a field is depends on who looks at it. In the mirror of the
// schema, `As` is Output for the objects themselves, Where for filters, Create and Update for what mutations
// take. For a game session the client goes by this list, too: there it is SentField for what is saved,
// StoredField for the entity store, and SelectedField for what answers tell.
namespace GraphQLCodeGen::Types {

struct GameSession;
struct GameSessionMapping;
struct JumpRopeGameInfo;
struct JumpRopeUserInfo;
struct KioskGameSession;
struct Role;
struct Session;
struct Survey;
struct User;

// A new field is a line here and one in server/schema.js. ARCHITECTURE.md names the rest of its way.
template <class As> struct PlayedSessionFields {
    As::RequiredText localId;
    As::RequiredText gameId;
    As::Date startAt;
    As::Date endAt;
    As::Number score;
    As::template RequiredPointer<User> createdBy;
    As::Number battleLeftScore;
    As::Number battleRightScore;
    As::Boolean hasVideo;
    As::Text levelPath;
    As::Number stars;
    As::Number fruits;
    As::Number duration;
    As::Text endCause;

    bool operator==(const PlayedSessionFields&) const = default;
};

template <class As> struct JumpRopeInfoField {
    As::template Pointer<JumpRopeGameInfo> jumpRopeInfo;

    bool operator==(const JumpRopeInfoField&) const = default;
};

template <class As> struct GameSessionFields : Joined<PlayedSessionFields<As>, JumpRopeInfoField<As>> {};

template <class As> struct UserNameFields {
    As::RequiredText username;
};

template <class As> struct PasswordFields {
    As::RequiredText password;
};

template <class As> struct UserDataFields {
    As::Text email;
    As::Boolean emailVerified;
    As::JsonObject authData;
    As::Text screenNameForVidirIror;
    As::JsonObject eloRatingRecordForVidirIror;
    As::Boolean audioChatForVidirIror;
    As::Text contactEmail;
};

// The password goes in, but never comes out.
template <class As> struct UserFields : Joined<UserNameFields<As>, PasswordFields<As>, UserDataFields<As>> {};

template <class As> struct SurveyFields {
    As::RequiredText surveyId;
    As::JsonObject answers;
    As::template RequiredPointer<User> answeredBy;
    As::Text gameId;
};

template <class As> struct JumpRopeGameInfoFields {
    As::RequiredNumber jumpCount {};
    As::RequiredNumber calorie {};
    As::RequiredText characterId0;
    As::Text characterId1;
};

template <class As> struct JumpRopeUserInfoFields {
    As::RequiredNumber totalJumpCount {};
    As::RequiredNumber totalJumpTime {};
    As::template RequiredPointer<User> user;
};

template <class As> struct SessionFields {
    As::Boolean restricted;
    As::template Pointer<User> user;
    As::Text installationId;
    As::Text sessionToken;
    As::Date expiresAt;
    As::JsonObject createdWith;
};

template <class As> struct RoleFields {
    As::Text name;
    As::template Relation<User> users;
    As::template Relation<Role> roles;
};

template <class As> struct KioskGameSessionFields {
    As::RequiredText localId;
    As::RequiredText gameId;
    As::Date startAt;
    As::Date endAt;
    As::Number score;
    As::template RequiredPointer<User> createdBy;
    As::Number battleLeftScore;
    As::Number battleRightScore;
};

template <class As> struct GameSessionMappingFields {
    As::template Pointer<GameSession> gameSessionId;
    As::template Pointer<User> originalCreatedBy;
    As::template Pointer<User> newCreatedBy;
};

} // namespace GraphQLCodeGen::Types
