/*
 * Checks the generated operations against their own texts, without sending anything. The typed
 * suite runs one test for each operation in the list, comparing the variables that the text
 * declares with the fields of the struct. The other tests pin down what Document derives from a
 * text, and the order of the selected fields in one of them.
 */
#include "backend/generated/AdminGetGameSessionByLocalIds.h"
#include "backend/generated/AdminGetGameSessionBySessionIds.h"
#include "backend/generated/CreateFile.h"
#include "backend/generated/CreateGameSession.h"
#include "backend/generated/DeleteGameSessionVideo.h"
#include "backend/generated/GetBestGameSessions.h"
#include "backend/generated/GetEngagedUsers.h"
#include "backend/generated/GetFailedToSetupRecordings.h"
#include "backend/generated/GetGameSessionByLocalId.h"
#include "backend/generated/GetLeastEngagedUsers.h"
#include "backend/generated/GetRandomGameSessions.h"
#include "backend/generated/GetRecentJumpRopeSessions.h"
#include "backend/generated/GetSessionVideoUrl.h"
#include "backend/generated/GetUserBestAndRecentSessions.h"
#include "backend/generated/GetUserBestLevelSession.h"
#include "backend/generated/GetUserBestScoreAndSessionsCount.h"
#include "backend/generated/GetUserGameSessionsByGameIds.h"
#include "backend/generated/GetUserRandomSessions.h"
#include "backend/generated/GetUserRecordingStats.h"
#include "backend/generated/LogInAnonymously.h"
#include "backend/generated/LogOut.h"
#include "backend/generated/SaveJumpRopeUserInfo.h"
#include "backend/generated/SaveSurvey.h"
#include "backend/generated/UpdateUser.h"
#include "engine/core/Fields.h"

#include <gmock/gmock.h>

template <class Operation> class OperationTest : public testing::Test {};

using Operations = testing::Types<AdminGetGameSessionByLocalIdsQuery, AdminGetGameSessionBySessionIdsQuery,
    CreateFileMutation, CreateGameSessionMutation, DeleteGameSessionVideoMutation, GetBestGameSessionsQuery,
    GetEngagedUsersQuery, GetFailedToSetupRecordingsQuery, GetGameSessionByLocalIdQuery,
    GetLeastEngagedUsersQuery, GetRandomGameSessionsQuery, GetRecentJumpRopeSessionsQuery,
    GetSessionVideoUrlMutation, GetUserBestAndRecentSessionsQuery, GetUserBestLevelSessionQuery,
    GetUserBestScoreAndSessionsCountQuery, GetUserGameSessionsByGameIdsQuery, GetUserRandomSessionsMutation,
    GetUserRecordingStatsQuery, LogInAnonymouslyMutation, LogOutMutation, SaveJumpRopeUserInfoMutation,
    SaveSurveyMutation, UpdateUserMutation>;
TYPED_TEST_SUITE(OperationTest, Operations);

// Those that the text declares: "($userId: ID!, $limit: Int!)".
static std::vector<std::string_view> Variables(std::string_view text) {
    std::vector<std::string_view> names;
    // Stops before the selection, where variables appear again as arguments. Without the cut,
    // "$authData" of LogInAnonymously would be found twice.
    text = text.substr(0, text.find('{'));
    // In "($userId: ID!, $limit: Int!)" the first "$" is at 1 and its ":" at 8, which gives the 6
    // letters "userId"; stepping past that "$" lets the next search reach "limit". A text without
    // "$", such as that of LogOut, gives an empty list.
    for (std::size_t start = 0; (start = text.find('$', start)) != text.npos; ++start)
        names.push_back(text.substr(start + 1, text.find(':', start) - start - 1));
    return names;
}

TYPED_TEST(OperationTest, DocumentFitsItsVariables) {
    const auto& fields = FieldNames<TypeParam>;
    // Vectors compare in order, so the struct must declare its members in the order of the
    // variables.
    EXPECT_EQ(
        Variables(TypeParam::document.body), std::vector<std::string_view>(fields.begin(), fields.end()));
}

TEST(Document, TellsKindNameAndHash) {
    // The kind comes from the first word of the text, so an operation named "Get" can still be a
    // mutation.
    EXPECT_EQ(GetSessionVideoUrlMutation::document.kind(), OperationKind::Mutation);
    EXPECT_EQ(GetUserBestLevelSessionQuery::document.kind(), OperationKind::Query);
    EXPECT_EQ(GetUserBestLevelSessionQuery::document.name(), "GetUserBestLevelSession");
    EXPECT_EQ(LogOutMutation::document.name(), "LogOut");
    // The digest covers the whole text, so changing even a space in it changes this value.
    EXPECT_EQ(LogOutMutation::document.hash, "77209adfa262b39ee376e0433c8e979f");
}

// Their hashes depend on it.
TEST(Document, AsksForFieldsInTheOrderInWhichTheyCame) {
    // Covers the stretch up to "stars "; fields after it are not checked here.
    EXPECT_THAT(CreateGameSessionMutation::document.body,
        testing::HasSubstr(
            "... on GameSession { id } } } } fragment GameSessionTileInfo on GameSession { objectId localId "
            "createdBy { __typename objectId ... on User { id } } gameId startAt endAt score battleLeftScore "
            "battleRightScore hasVideo levelPath duration endCause fruits stars "));
}
