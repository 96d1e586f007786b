/*
 * Holds the backend's answers as structs that are read from JSON by the names of their fields. A
 * class joins the shared fields of Node and ParseObject with its own from EntityFields.h, filled
 * in with Output, where pointers become the objects themselves and relations become pages of
 * edges. OBJECTS_OF then derives the lists, payloads and root fields of a class, and Query and
 * Mutation join these groups with the remaining ones. The order of bases and members is the order
 * of the fields, which Schema_test.cpp checks.
 */
#pragma once // not used by the application yet

#include "backend/schema/EntityFields.h"
#include "backend/schema/Values.h"

#include <cstdint>

// The objects that the backend answers with. JSON has the names of the fields.
namespace GraphQLCodeGen::Types {

// Unlike UserAclInput, the text is not marked Required, since that mark only matters to
// GetInputObject.
struct UserACL {
    Text userId;
    bool read = false;
    bool write = false;
};

struct RoleACL {
    Text roleName;
    bool read = false;
    bool write = false;
};

// Optional flags keep a missing right apart from a refused one, which the plain flags of UserACL
// and RoleACL cannot do.
struct PublicACL {
    std::optional<bool> read;
    std::optional<bool> write;
};

struct ACL {
    List<UserACL> users;
    List<RoleACL> roles;
    Object<PublicACL> public_;
};

// --- Interfaces

struct Node {
    // A base apart from ParseObject, because NodeQuery answers with nothing more than this.
    Text id;
};

struct ParseObject {
    Text objectId;
    Any createdAt;
    Any updatedAt;
    // The type has to be written as Types::ACL, because the member of the same name hides it
    // inside this struct.
    Object<Types::ACL> ACL;
};

struct SchemaField {
    Text name;
};

// --- Classes

struct PageInfo {
    bool hasNextPage = false;
    bool hasPreviousPage = false;
    Text startCursor;
    Text endCursor;
};

// The entity is held through a shared pointer, so an edge can be named while the entity is still
// incomplete.
template <class Entity> struct EdgeOf {
    Object<Entity> node;
    Text cursor;
};

// The edges carry the objects, pageInfo tells whether there are more before or after them, and the
// cursors mark the places.
template <class Entity> struct ConnectionOf {
    Object<PageInfo> pageInfo;
    List<EdgeOf<Entity>> edges;
    std::int32_t count = 0;
};

// See EntityFields.h.
struct Output {
    using Text = Types::Text;
    using RequiredText = Types::Text;
    using Date = Any;
    using JsonObject = Any;
    using Number = std::optional<float>;
    using RequiredNumber = float;
    using Boolean = std::optional<bool>;
    // Shared pointers let classes refer to each other before both are defined. They also mean that
    // a pointer may be null, and RequiredPointer makes no difference here: it is the same type as
    // Pointer.
    template <class Entity> using Pointer = Object<Entity>;
    template <class Entity> using RequiredPointer = Object<Entity>;
    // A relation is not a bare list. Its objects are reached through edges and then node, and each
    // of these steps is a pointer that may be null.
    template <class Entity> using Relation = Object<ConnectionOf<Entity>>;
};

// Node and ParseObject come first in these classes, so the fields begin with id, objectId,
// createdAt, updatedAt and ACL. The first field of the class itself has index 5, such as localId
// in GameSession.
struct Role : Joined<Node, ParseObject, RoleFields<Output>> {};
struct Session : Joined<Node, ParseObject, SessionFields<Output>> {};
// Joins two groups where the other classes have one. The user that results has no password among
// its fields, although UserWhereInput does.
struct User : Joined<Node, ParseObject, UserNameFields<Output>, UserDataFields<Output>> {};
struct GameSession : Joined<Node, ParseObject, GameSessionFields<Output>> {};
struct GameSessionMapping : Joined<Node, ParseObject, GameSessionMappingFields<Output>> {};
struct JumpRopeGameInfo : Joined<Node, ParseObject, JumpRopeGameInfoFields<Output>> {};
struct JumpRopeUserInfo : Joined<Node, ParseObject, JumpRopeUserInfoFields<Output>> {};
struct KioskGameSession : Joined<Node, ParseObject, KioskGameSessionFields<Output>> {};
struct Survey : Joined<Node, ParseObject, SurveyFields<Output>> {};

// What goes by the name of a class: lists, the answers to its mutations, and its fields in Query and
// Mutation.
#define OBJECTS_OF(Entity, entity)                                                                           \
    using Entity##Edge = EdgeOf<Entity>;                                                                     \
    using Entity##Connection = ConnectionOf<Entity>;                                                         \
    struct Create##Entity##Payload {                                                                         \
        Object<Entity> entity;                                                                               \
        Text clientMutationId;                                                                               \
    };                                                                                                       \
    struct Update##Entity##Payload {                                                                         \
        Object<Entity> entity;                                                                               \
        Text clientMutationId;                                                                               \
    };                                                                                                       \
    struct Delete##Entity##Payload {                                                                         \
        Object<Entity> entity;                                                                               \
        Text clientMutationId;                                                                               \
    };                                                                                                       \
    struct Entity##Queries {                                                                                 \
        Object<Entity> entity;                                                                               \
        Object<Entity##Connection> entity##s;                                                                \
    };                                                                                                       \
    struct Entity##Mutations {                                                                               \
        Object<Create##Entity##Payload> create##Entity;                                                      \
        Object<Update##Entity##Payload> update##Entity;                                                      \
        Object<Delete##Entity##Payload> delete##Entity;                                                      \
    };

// The second argument becomes the names of fields, so it must be spelled as in the JSON.
// OBJECTS_OF(Survey, survey) makes SurveyQueries with survey and surveys, SurveyMutations with
// createSurvey, updateSurvey and deleteSurvey, and payloads whose object is called survey. The
// plural is formed by adding an s, whatever the word.
OBJECTS_OF(Role, role)
OBJECTS_OF(Session, session)
OBJECTS_OF(User, user)
OBJECTS_OF(GameSession, gameSession)
OBJECTS_OF(GameSessionMapping, gameSessionMapping)
OBJECTS_OF(JumpRopeGameInfo, jumpRopeGameInfo)
OBJECTS_OF(JumpRopeUserInfo, jumpRopeUserInfo)
OBJECTS_OF(KioskGameSession, kioskGameSession)
OBJECTS_OF(Survey, survey)
#undef OBJECTS_OF

// --- The schema itself

struct SchemaACLField : Joined<SchemaField> {};
// These kinds differ in type alone; none adds a member to the name.
struct SchemaArrayField : Joined<SchemaField> {};
struct SchemaBooleanField : Joined<SchemaField> {};
struct SchemaBytesField : Joined<SchemaField> {};
struct SchemaDateField : Joined<SchemaField> {};
struct SchemaFileField : Joined<SchemaField> {};
struct SchemaGeoPointField : Joined<SchemaField> {};
struct SchemaNumberField : Joined<SchemaField> {};
struct SchemaObjectField : Joined<SchemaField> {};
struct SchemaPolygonField : Joined<SchemaField> {};
struct SchemaStringField : Joined<SchemaField> {};

struct TargetClass {
    Text targetClassName;
};

// Pointers and relations also tell which class they lead to, after the name that they share with
// the other kinds.
struct SchemaPointerField : Joined<SchemaField, TargetClass> {};
struct SchemaRelationField : Joined<SchemaField, TargetClass> {};

struct Class {
    Text name;
    // Holds the base type by value, so a field keeps only its name here. Its kind and a
    // targetClassName have no place in it.
    List<SchemaField> schemaFields;
};

struct ClassPayload {
    // The underscore avoids the C++ keyword. In JSON the field is called class, as the round trip
    // in Schema_test.cpp shows.
    Object<Class> class_;
    Text clientMutationId;
};

// The three answers are alike but remain separate types, so that one can gain a field without
// changing the others.
struct CreateClassPayload : Joined<ClassPayload> {};
struct UpdateClassPayload : Joined<ClassPayload> {};
struct DeleteClassPayload : Joined<ClassPayload> {};

// --- Accounts, files, functions

struct Viewer {
    Text sessionToken;
    Object<User> user;
};

// Shared by signing up and both ways of logging in, which all answer with a session token and the
// user.
struct ViewerPayload {
    Object<Viewer> viewer;
    Text clientMutationId;
};

struct SignUpPayload : Joined<ViewerPayload> {};
struct LogInWithPayload : Joined<ViewerPayload> {};
struct LogInPayload : Joined<ViewerPayload> {};

// For mutations that have no object to return. A default one says false, so success has to be
// stated.
struct OkPayload {
    bool ok = false;
    Text clientMutationId;
};

struct LogOutPayload : Joined<OkPayload> {};
struct ResetPasswordPayload : Joined<OkPayload> {};
struct ConfirmResetPasswordPayload : Joined<OkPayload> {};
struct SendVerificationEmailPayload : Joined<OkPayload> {};

struct FileInfo {
    Text name;
    Text url;
};

struct CreateFilePayload {
    Object<FileInfo> fileInfo;
    Text clientMutationId;
};

struct CallCloudCodePayload {
    // Kept as JSON, because its form depends on the function that was called.
    Any result;
    Text clientMutationId;
};

struct GeoPoint {
    float latitude = 0;
    float longitude = 0;
};

struct Element {
    Any value;
};

// A flat record of its own, not joined from GameSessionFields. Its times are 32-bit whole numbers,
// where ParseObject keeps dates as JSON, so they cannot exceed 2147483647.
struct GameSessionData {
    Text objectId;
    Text gameId;
    Text localId;
    Text createdBy;
    std::int32_t startAt = 0;
    std::int32_t endAt = 0;
    std::int32_t score = 0;
    std::int32_t battleLeftScore = 0;
    std::int32_t battleRightScore = 0;
    std::int32_t duration = 0;
};

struct UserRecordingStats {
    Text userId;
    Text gameId;
    std::int32_t userCreatedAt = 0;
    std::int32_t numberOfRecordings = 0;
    std::int32_t numberOfRecordedDays = 0;
};

// Has no clientMutationId, unlike the payloads of the other mutations.
struct SaveJumpRopeUserInfoResult {
    float totalJumpCountDelta = 0;
    float totalJumpTimeDelta = 0;
};

// --- The roots

struct NodeQuery {
    // Kept out of OtherQueries so that node can come first in Query, ahead of the classes.
    Object<Node> node;
};

struct OtherQueries {
    bool health = false;
    Object<Viewer> viewer;
    // Written class in JSON, like the member of ClassPayload.
    Object<Class> class_;
    List<Class> classes;
    List<UserRecordingStats> getEngagedUsers;
    List<UserRecordingStats> getLeastEngagedUsers;
    List<GameSessionData> getRandomGameSessions;
    List<UserRecordingStats> getUserRecordingStats;
};

// The groups must have distinct field names, since they all end up in one object. A new class
// needs its Queries group here and its Mutations group in Mutation; OBJECTS_OF alone does not add
// them.
struct Query : Joined<NodeQuery, RoleQueries, SessionQueries, UserQueries, GameSessionQueries,
                   GameSessionMappingQueries, JumpRopeGameInfoQueries, JumpRopeUserInfoQueries,
                   KioskGameSessionQueries, SurveyQueries, OtherQueries> {};

struct OtherMutations {
    Object<CreateFilePayload> createFile;
    Object<SignUpPayload> signUp;
    Object<LogInWithPayload> logInWith;
    Object<LogInPayload> logIn;
    Object<LogOutPayload> logOut;
    Object<ResetPasswordPayload> resetPassword;
    Object<ConfirmResetPasswordPayload> confirmResetPassword;
    Object<SendVerificationEmailPayload> sendVerificationEmail;
    Object<CallCloudCodePayload> callCloudCode;
    Object<CreateClassPayload> createClass;
    Object<UpdateClassPayload> updateClass;
    Object<DeleteClassPayload> deleteClass;
    Object<SaveJumpRopeUserInfoResult> saveJumpRopeUserInfo;
};

// The three mutations of a class stay together in the order create, update, delete, and those
// without a class follow at the end.
struct Mutation : Joined<RoleMutations, SessionMutations, UserMutations, GameSessionMutations,
                      GameSessionMappingMutations, JumpRopeGameInfoMutations, JumpRopeUserInfoMutations,
                      KioskGameSessionMutations, SurveyMutations, OtherMutations> {};

} // namespace GraphQLCodeGen::Types
