/*
 * Describes the arguments of mutations as plain structs, whose set fields GetInputObject in
 * Values.h collects by name. The wrapper of a field decides what happens while it is empty:
 * Required values, plain numbers, booleans and enumerations are listed regardless, whereas Text,
 * Object, List and std::optional are left out until they are set. The fields of the backend's
 * classes come from the templates of EntityFields.h, filled in with Create or Update, and
 * INPUTS_OF gives the results their names. The other structs are written out or put together with
 * Joined.
 */
#pragma once // not used by the application yet

#include "backend/schema/EntityFields.h"
#include "backend/schema/Enumerations.h"
#include "backend/schema/Values.h"

// What mutations take, and the parts that filters need.
namespace GraphQLCodeGen::Types {

// --- Access

struct UserAclInput {
    // Listed even when nobody has filled it in, like the two plain flags below. A default
    // UserAclInput yields userId, read and write, so a right that is not granted goes out as an
    // explicit false.
    Required<Text> userId;
    bool read = false;
    bool write = false;
};

struct RoleAclInput {
    Required<Text> roleName;
    bool read = false;
    bool write = false;
};

struct PublicAclInput {
    bool read = false;
    bool write = false;
};

struct AclInput {
    List<UserAclInput> users;
    List<RoleAclInput> roles;
    // Null leaves the public's rights out altogether, whereas a default PublicAclInput states
    // false for both. The underscore is needed because public is a C++ keyword.
    Object<PublicAclInput> public_;
};

// --- Classes

template <class Entity> struct CreateFieldsOf;
// Declared ahead because PointerTo and RelationTo name these templates before INPUTS_OF
// specializes them. That works as long as they are only held through shared pointers.
template <class Entity> struct UpdateFieldsOf;

// Either the id of an object, or a new one.
template <class Entity> struct PointerTo {
    // Fill in one of the two and leave the other empty, so that GetInputObject skips it.
    Text link;
    Object<CreateFieldsOf<Entity>> createAndLink;
};

// Ids go into add and remove, new objects into createAndAdd. A null list is left out, but an empty
// vector behind a pointer counts as set, since only the pointer is compared.
template <class Entity> struct RelationTo {
    List<Text> add;
    List<Text> remove;
    List<CreateFieldsOf<Entity>> createAndAdd;
};

// See EntityFields.h.
struct Create {
    using Text = Types::Text;
    using RequiredText = Required<Types::Text>;
    using Date = Any;
    using JsonObject = Any;
    using Number = std::optional<float>;
    using RequiredNumber = float;
    using Boolean = std::optional<bool>;
    template <class Entity> using Pointer = Object<PointerTo<Entity>>;
    // Required goes around the pointer, so the property is listed even while the pointer is null.
    template <class Entity> using RequiredPointer = Required<Object<PointerTo<Entity>>>;
    template <class Entity> using Relation = Object<RelationTo<Entity>>;
};

// The names declared here hide those of Create, and the rest is inherited. An update may thus
// leave out what a new object must have: default fields of JumpRopeGameInfo list jumpCount,
// calorie and characterId0 with Create, but nothing with Update.
struct Update : Create {
    using RequiredText = Types::Text;
    using RequiredNumber = std::optional<float>;
    template <class Entity> using RequiredPointer = Object<PointerTo<Entity>>;
};

// A base of its own, so that Joined can put ACL in front of the fields of whichever class follows.
struct AccessField {
    Object<AclInput> ACL;
};

// For Role this specializes CreateFieldsOf and UpdateFieldsOf with RoleFields, names them
// CreateRoleFieldsInput and UpdateRoleFieldsInput, and adds RolePointerInput, RoleRelationInput
// and the inputs of the three mutations. Updating and deleting insist on an id; creating has none
// to give.
#define INPUTS_OF(Entity)                                                                                    \
    template <> struct CreateFieldsOf<Entity> : Joined<AccessField, Entity##Fields<Create>> {};              \
    template <> struct UpdateFieldsOf<Entity> : Joined<AccessField, Entity##Fields<Update>> {};              \
    using Create##Entity##FieldsInput = CreateFieldsOf<Entity>;                                              \
    using Update##Entity##FieldsInput = UpdateFieldsOf<Entity>;                                              \
    using Entity##PointerInput = PointerTo<Entity>;                                                          \
    using Entity##RelationInput = RelationTo<Entity>;                                                        \
    struct Create##Entity##Input {                                                                           \
        Object<Create##Entity##FieldsInput> fields;                                                          \
        Text clientMutationId;                                                                               \
    };                                                                                                       \
    struct Update##Entity##Input {                                                                           \
        Required<Text> id;                                                                                   \
        Object<Update##Entity##FieldsInput> fields;                                                          \
        Text clientMutationId;                                                                               \
    };                                                                                                       \
    struct Delete##Entity##Input {                                                                           \
        Required<Text> id;                                                                                   \
        Text clientMutationId;                                                                               \
    };

// A class needs its Fields template before it can stand here. The list has to come before
// SignUpInput, which uses CreateUserFieldsInput.
INPUTS_OF(Role)
INPUTS_OF(Session)
INPUTS_OF(User)
INPUTS_OF(GameSession)
INPUTS_OF(GameSessionMapping)
INPUTS_OF(JumpRopeGameInfo)
INPUTS_OF(JumpRopeUserInfo)
INPUTS_OF(KioskGameSession)
INPUTS_OF(Survey)
#undef INPUTS_OF

// --- Accounts

struct SignUpInput {
    Object<CreateUserFieldsInput> fields;
    Text clientMutationId;
};

struct LogInInput {
    Required<Text> username;
    Required<Text> password;
    Text clientMutationId;
};

// Has neither username nor password, and authData stands beside these fields in LogInWithInput,
// where it is required.
struct UserLoginWithInput {
    Object<AclInput> ACL;
    Text email;
    std::optional<bool> emailVerified;
    Text screenNameForVidirIror;
    Any eloRatingRecordForVidirIror;
    std::optional<bool> audioChatForVidirIror;
    Text contactEmail;
};

struct LogInWithInput {
    Required<Any> authData;
    Object<UserLoginWithInput> fields;
    Text clientMutationId;
};

struct LogOutInput {
    Text clientMutationId;
};

struct ResetPasswordInput {
    Required<Text> email;
    Text clientMutationId;
};

struct ConfirmResetPasswordInput {
    Required<Text> username;
    Required<Text> password;
    Required<Text> token;
    Text clientMutationId;
};

struct SendVerificationEmailInput {
    Required<Text> email;
    Text clientMutationId;
};

// --- Files and functions

struct CreateFileInput {
    Required<Any> upload;
    Text clientMutationId;
};

struct FileInput {
    Any file;
    Any upload;
    // Being optional, it tells false from unset: an assigned false is listed, an untouched one is
    // not.
    std::optional<bool> unlink;
};

struct CallCloudCodeInput {
    // An enumeration cannot be missing, so this is listed with GetEngagedUsers unless the caller
    // chooses another function.
    CloudCodeFunction functionName = CloudCodeFunction::GetEngagedUsers;
    Any params;
    Text clientMutationId;
};

// --- The schema itself

struct SchemaFieldInput {
    Required<Text> name;
};

// The kinds of fields hold the same single name. What tells them apart is their type, and with it
// the list of SchemaFieldsInput that they go into.
struct SchemaStringFieldInput : Joined<SchemaFieldInput> {};
struct SchemaNumberFieldInput : Joined<SchemaFieldInput> {};
struct SchemaBooleanFieldInput : Joined<SchemaFieldInput> {};
struct SchemaArrayFieldInput : Joined<SchemaFieldInput> {};
struct SchemaObjectFieldInput : Joined<SchemaFieldInput> {};
struct SchemaDateFieldInput : Joined<SchemaFieldInput> {};
struct SchemaFileFieldInput : Joined<SchemaFieldInput> {};
struct SchemaGeoPointFieldInput : Joined<SchemaFieldInput> {};
struct SchemaPolygonFieldInput : Joined<SchemaFieldInput> {};
struct SchemaBytesFieldInput : Joined<SchemaFieldInput> {};

struct TargetClassInput {
    Required<Text> targetClassName;
};

// Joined keeps the order of its bases, so name comes before targetClassName.
struct PointerFieldInput : Joined<SchemaFieldInput, TargetClassInput> {};
struct RelationFieldInput : Joined<SchemaFieldInput, TargetClassInput> {};

struct SchemaFieldsInput {
    List<SchemaStringFieldInput> addStrings;
    List<SchemaNumberFieldInput> addNumbers;
    List<SchemaBooleanFieldInput> addBooleans;
    List<SchemaArrayFieldInput> addArrays;
    List<SchemaObjectFieldInput> addObjects;
    List<SchemaDateFieldInput> addDates;
    List<SchemaFileFieldInput> addFiles;
    Object<SchemaGeoPointFieldInput> addGeoPoint; // a class has one at most
    List<SchemaPolygonFieldInput> addPolygons;
    List<SchemaBytesFieldInput> addBytes;
    List<PointerFieldInput> addPointers;
    List<RelationFieldInput> addRelations;
    // The name is enough to remove a field, hence the plain base type without a kind.
    List<SchemaFieldInput> remove;
};

struct CreateClassInput {
    Required<Text> name;
    Object<SchemaFieldsInput> schemaFields;
    Text clientMutationId;
};

// Takes the same properties as creating a class, and finds the class by its name rather than by an
// id.
struct UpdateClassInput : Joined<CreateClassInput> {};

struct DeleteClassInput {
    Required<Text> name;
    Text clientMutationId;
};

// --- Parts of filters

struct SubqueryInput {
    Required<Text> className;
    // Plain JSON, because the class is only given as text in className and no filter type can be
    // picked for it at compile time.
    Required<Any> where;
};

struct SelectInput {
    // Default values list both query and key, the former as a null pointer.
    Required<Object<SubqueryInput>> query;
    Required<Text> key;
};

struct KeyValueInput {
    Required<Text> key;
    Required<Any> value;
};

struct SearchInput {
    Required<Text> term;
    Text language;
    std::optional<bool> caseSensitive;
    std::optional<bool> diacriticSensitive;
};

struct TextInput {
    Required<Object<SearchInput>> search;
};

// Both coordinates are plain numbers and so are listed even at 0. That a point is missing can only
// be said by a null Object around it.
struct GeoPointInput {
    float latitude = 0;
    float longitude = 0;
};

struct BoxInput {
    Required<Object<GeoPointInput>> bottomLeft;
    Required<Object<GeoPointInput>> upperRight;
};

struct WithinInput {
    Required<Object<BoxInput>> box;
};

struct CenterSphereInput {
    Required<Object<GeoPointInput>> center;
    float distance = 0;
};

struct GeoWithinInput {
    // Null unless set, like centerSphere, so only the shape that the caller fills in is listed.
    List<GeoPointInput> polygon;
    Object<CenterSphereInput> centerSphere;
};

struct GeoIntersectsInput {
    Object<GeoPointInput> point;
};

struct ReadOptionsInput {
    // Wrapped in std::optional because a bare enumeration would count as required. Default options
    // therefore list nothing.
    std::optional<ReadPreference> readPreference;
    std::optional<ReadPreference> includeReadPreference;
    std::optional<ReadPreference> subqueryReadPreference;
};

} // namespace GraphQLCodeGen::Types
