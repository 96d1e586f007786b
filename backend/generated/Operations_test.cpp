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

#include <gtest/gtest.h>

extern "C" {
#include <libavutil/md5.h>
}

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

static std::string Md5(std::string_view text) {
    std::array<std::uint8_t, 16> digest;
    av_md5_sum(digest.data(), reinterpret_cast<const std::uint8_t*>(text.data()), text.size());
    std::string hex;
    for (const std::uint8_t byte : digest)
        hex += {"0123456789abcdef"[byte / 16], "0123456789abcdef"[byte % 16]};
    return hex;
}

// Those that the text declares: "($userId: ID!, $limit: Int!)".
static std::vector<std::string_view> Variables(std::string_view text) {
    std::vector<std::string_view> names;
    text = text.substr(0, text.find('{'));
    for (std::size_t start = 0; (start = text.find('$', start)) != text.npos; ++start)
        names.push_back(text.substr(start + 1, text.find(':', start) - start - 1));
    return names;
}

TYPED_TEST(OperationTest, DocumentFitsItsHashAndVariables) {
    const Document& document = TypeParam::document;
    EXPECT_EQ(Md5(document.body), document.hash) << document.name();
    const auto& fields = FieldNames<TypeParam>;
    EXPECT_EQ(Variables(document.body), std::vector<std::string_view>(fields.begin(), fields.end()));
}

TEST(Document, TellsKindAndName) {
    EXPECT_EQ(GetSessionVideoUrlMutation::document.kind(), OperationKind::Mutation);
    EXPECT_EQ(GetUserBestLevelSessionQuery::document.kind(), OperationKind::Query);
    EXPECT_EQ(GetUserBestLevelSessionQuery::document.name(), "GetUserBestLevelSession");
    EXPECT_EQ(LogOutMutation::document.name(), "LogOut");
}
