/*
 * Lists cloud functions, read preferences and the sort orders of each class as 32-bit
 * enumerations. The sort orders are spelled with two macros that write each field twice, ascending
 * and descending, and that are gone again at the end. Values follow from position alone, so a line
 * put in the middle shifts the numbers of all that come after it in the same enumeration.
 */
#pragma once // not used by the application yet

#include <cstdint>

namespace GraphQLCodeGen::Types {

enum class CloudCodeFunction : std::int32_t {
    GetEngagedUsers,
    GetLeastEngagedUsers,
    GetKioskSessionVideoUrl,
    GetKioskSessionThumbnailUrl,
    GetRandomGameSessions,
    GetServerInfo,
    GetSessionVideoUrl,
    GetSessionThumbnailUrl,
    GetUserRandomSessions,
    GetUserRecordingStats,
    SaveJumpRopeUserInfo,
    SendKioskSessionDownloadSMS,
};

enum class ReadPreference : std::int32_t {
    PRIMARY,
    PRIMARY_PREFERRED,
    SECONDARY,
    SECONDARY_PREFERRED,
    NEAREST,
};

// By which lists can be sorted, both ways. A field that came later is added once something sorts by it.

#define BY(field) field##_ASC, field##_DESC
// BY is expanded where this macro is used, not here, so both have to stay defined until the last
// order below.
#define BY_COMMON_FIELDS BY(objectId), BY(createdAt), BY(updatedAt), BY(ACL)

// The common fields take 0 to 7, from objectId_ASC to ACL_DESC, so localId_ASC is 8 and
// localId_DESC is 9. As fields come in pairs, an even value sorts up and the odd one after it
// sorts down the same field.
enum class GameSessionOrder : std::int32_t {
    BY_COMMON_FIELDS,
    BY(localId),
    BY(gameId),
    BY(startAt),
    BY(endAt),
    BY(score),
    BY(createdBy),
    BY(battleLeftScore),
    BY(battleRightScore),
    BY(hasVideo),
    BY(levelPath),
    BY(stars),
    BY(fruits),
    BY(duration),
    BY(endCause),
    BY(jumpRopeInfo),
    BY(id),
};

enum class UserOrder : std::int32_t {
    BY_COMMON_FIELDS,
    BY(username),
    BY(password),
    BY(email),
    BY(emailVerified),
    BY(authData),
    BY(screenNameForVidirIror),
    BY(eloRatingRecordForVidirIror),
    BY(audioChatForVidirIror),
    BY(contactEmail),
    BY(id),
};

enum class SurveyOrder : std::int32_t {
    BY_COMMON_FIELDS,
    BY(surveyId),
    BY(answers),
    BY(answeredBy),
    BY(gameId),
    BY(id),
};

enum class JumpRopeGameInfoOrder : std::int32_t {
    BY_COMMON_FIELDS,
    BY(jumpCount),
    BY(calorie),
    BY(characterId0),
    BY(characterId1),
    BY(id),
};

enum class JumpRopeUserInfoOrder : std::int32_t {
    BY_COMMON_FIELDS,
    BY(totalJumpCount),
    BY(totalJumpTime),
    BY(user),
    BY(id),
};

enum class SessionOrder : std::int32_t {
    BY_COMMON_FIELDS,
    BY(restricted),
    BY(user),
    BY(installationId),
    BY(sessionToken),
    BY(expiresAt),
    BY(createdWith),
    BY(id),
};

// BY pastes its argument, so name gives name_ASC and name_DESC, but no plain name.
enum class RoleOrder : std::int32_t {
    BY_COMMON_FIELDS,
    BY(name),
    BY(users),
    BY(roles),
    BY(id),
};

enum class KioskGameSessionOrder : std::int32_t {
    BY_COMMON_FIELDS,
    BY(localId),
    BY(gameId),
    BY(startAt),
    BY(endAt),
    BY(score),
    BY(createdBy),
    BY(battleLeftScore),
    BY(battleRightScore),
    BY(id),
};

enum class GameSessionMappingOrder : std::int32_t {
    BY_COMMON_FIELDS,
    BY(gameSessionId),
    BY(originalCreatedBy),
    BY(newCreatedBy),
    BY(id),
};

#undef BY
#undef BY_COMMON_FIELDS

} // namespace GraphQLCodeGen::Types
