/*
 * Feeds written-out answers to ResultBuilder and checks the results, what the entity store knows
 * afterwards, and the error for an answer that cannot be used. List wraps one session in a
 * connection, Read builds a result from a text, and ReadRow does both and takes the row out.
 * Several tests read more than once about the same session id, because a later answer changes what
 * an earlier one left in the store. The last test stands apart and turns an entity id into text
 * and back.
 */
#include "backend/graphql/ResultBuilder.h"

#include "backend/generated/GetBestGameSessions.h"
#include "backend/generated/GetGameSessionByLocalId.h"
#include "backend/generated/GetRecentJumpRopeSessions.h"
#include "backend/generated/GetUserBestScoreAndSessionsCount.h"
#include "backend/generated/SaveSurvey.h"
#include "backend/graphql/HashCode.h"

#include <gtest/gtest.h>

class Answers : public testing::Test {
protected:
    // The null failure says that an answer arrived. The text must be JSON, since ParseJson runs
    // before Build and its exception would leave the test instead of becoming an error.
    template <class Result> OperationResult<Result> Read(const std::string& text) {
        return ResultBuilder<Result>(store).Build({ParseJson(text), nullptr});
    }

    // The one row of an answer with a list under `name`.
    template <class Result> auto ReadRow(const std::string& name, const std::string& session) {
        const auto result = Read<Result>(List(name, session));
        result.ThrowIfErrors();
        // Takes the first field of the result, so the list under the given name has to be that
        // one. The row is returned as a copy and outlives the result.
        return std::get<0>(FieldsOf(*result.data)).nodes().at(0);
    }

    static std::string List(const std::string& name, const std::string& session) {
        // The run of brackets at the end closes the edge, the list, the connection, data and the
        // answer.
        return R"({"data":{")" + name + R"(":{"__typename":"GameSessionConnection","edges":[{"__typename":)"
            + R"("GameSessionEdge","node":)" + session + "}]}}}";
    }

    // GoogleTest makes a new fixture for each test, so this starts empty every time.
    EntityStore store;
    const EntityId sessionId {"GameSession", "s1"};
};

// Tests change this by search and replace, so they depend on its exact spelling, without spaces.
static const std::string wholeSession =
    R"({"__typename":"GameSession","id":"s1","objectId":"o1","localId":"l1","gameId":"zedudeJump",)"
    R"("createdBy":{"__typename":"User","id":"u1","objectId":"ada"},"startAt":"2024-05-01T10:00:00.000Z",)"
    R"("endAt":null,"score":12,"hasVideo":false,"levelPath":"Forest/2","stars":3})";

TEST_F(Answers, BecomeRows) {
    const auto row = ReadRow<GetGameSessionByLocalIdResult>("gameSessions", wholeSession);
    EXPECT_EQ(row.localId, "l1");
    EXPECT_EQ(row.createdBy->objectId, "ada");
    // Noon at 120 minutes ahead of UTC is 10:00 UTC, as in the answer: dates are equal by moment,
    // not by what the clock shows.
    EXPECT_EQ(row.startAt, DateTime({2024, 5, 1, 12}, 120));
    EXPECT_EQ(row.endAt, std::nullopt);
    EXPECT_EQ(row.score, 12.0);
    EXPECT_EQ(row.hasVideo, false);
    // The answer does not have this member at all, which for an optional field reads the same as
    // null.
    EXPECT_EQ(row.battleLeftScore, std::nullopt);
    EXPECT_EQ(row.levelPath, "Forest/2");
}

TEST_F(Answers, ChangeOnlyWhatTheyTellOfAnEntity) {
    ReadRow<GetGameSessionByLocalIdResult>("gameSessions", wholeSession);
    const auto jumps = ReadRow<GetRecentJumpRopeSessionsResult>("recent",
        R"({"__typename":"GameSession","id":"s1","endAt":"2024-05-01T10:05:00Z","jumpRopeInfo":)"
        R"({"__typename":"JumpRopeGameInfo","id":"j1","characterId0":"fox","jumpCount":7,"calorie":0.5}})");
    EXPECT_EQ(jumps.jumpRopeInfo->jumpCount, 7);
    // The stored endAt was 10:05 until here. This answer leaves it out although the query asks for
    // it, which clears it as a null would.
    ReadRow<GetBestGameSessionsResult>("best",
        R"({"__typename":"GameSession","id":"s1","objectId":"o1","localId":"l1","gameId":"zedudeJump",)"
        R"("createdBy":null,"score":20})");

    const auto session = store.currentSnapshot().Find<GameSessionEntity>(sessionId);
    EXPECT_EQ(session->score, 20.0);
    EXPECT_EQ(session->createdBy, std::nullopt); // told to be none
    EXPECT_EQ(session->endAt, std::nullopt);     // asked for and not told
    EXPECT_EQ(session->levelPath, "Forest/2");   // not asked for
    // An entity holds a reference as an id; the jump count itself belongs to the entity j1.
    EXPECT_EQ(session->jumpRopeInfo, (EntityId {"JumpRopeGameInfo", "j1"}));
}

TEST_F(Answers, TellTheirEntitiesAndCanBeMadeAgain) {
    const auto first = Read<GetGameSessionByLocalIdResult>(List("gameSessions", wholeSession));
    // The connection and its edge have a __typename too, but are not entities.
    EXPECT_EQ(first.info->entityIds, (std::unordered_set<EntityId> {sessionId, {"User", "u1"}}));
    EXPECT_EQ(first.info->version, store.currentSnapshot().version());
    const EntitySnapshot before = store.currentSnapshot();

    std::string changed = wholeSession;
    changed.replace(changed.find("Forest"), 6, "Desert");
    changed.replace(changed.find("ada"), 3, "eve");
    const auto second = Read<GetGameSessionByLocalIdResult>(List("gameSessions", changed));
    // Kept data holds the session's id and not its fields, so the first info gives the second
    // answer's content once the factory reads the current snapshot.
    const auto renewed = first.info->WithVersion(store.currentSnapshot().version());
    EXPECT_EQ(*ResultFactory(store).Create(renewed), *second.data);
    // The factory looks up the session in the older snapshot, but fills in its references through
    // a second factory on the current one.
    const auto earlier = ResultFactory(store, before).Create(*first.info)->gameSessions.nodes().at(0);
    EXPECT_EQ(earlier.levelPath, "Forest/2");
    EXPECT_EQ(earlier.createdBy->objectId, "eve"); // as it is now
    const EntityStore empty;
    EXPECT_THROW(ResultFactory(empty).Create(*first.info), ClientException);
}

TEST_F(Answers, OfEqualContentAreEqual) {
    const std::string text = List("gameSessions", wholeSession);
    std::string otherClock = text;
    // 12:00 at +02:00 is 10:00 UTC, so only the spelling differs, and both equality and hash must
    // agree.
    otherClock.replace(otherClock.find("10:00:00.000Z"), 13, "12:00:00+02:00");
    const auto one = Read<GetGameSessionByLocalIdResult>(text).data;
    const auto other = Read<GetGameSessionByLocalIdResult>(otherClock).data;
    EXPECT_EQ(*one, *other);
    EXPECT_EQ(HashCode(*one), HashCode(*other));
    EXPECT_EQ(HashCode(SaveSurveyResult()), 5u);

    const std::string survey =
        R"({"data":{"createSurvey":{"__typename":"CreateSurveyPayload","survey":{"__typename":"Survey",)"
        R"("id":"1","objectId":"1","surveyId":"s","answers":[1,{"b":2,"a":3}]}}}})";
    const auto saved = Read<SaveSurveyResult>(survey).data;
    // Members keep the order in which they came, b before a, and are not sorted.
    EXPECT_EQ(WriteJson(*saved->createSurvey->survey.answers), R"([1,{"b":2,"a":3}])");
    EXPECT_NE(*saved, *Read<SaveSurveyResult>(survey).data); // documents are equal only to themselves
}

TEST_F(Answers, MayLackWhatIsOptional) {
    EXPECT_EQ(Read<SaveSurveyResult>(R"({"data":{"createSurvey":null}})").data->createSurvey, std::nullopt);
    const auto empty = Read<GetGameSessionByLocalIdResult>(
        R"({"data":{"gameSessions":{"__typename":"GameSessionConnection","edges":null}}})");
    EXPECT_EQ(empty.data->gameSessions.edges, std::nullopt);
    // An edge with a null node gives no row, but the result is still made.
    EXPECT_TRUE(
        Read<GetGameSessionByLocalIdResult>(List("gameSessions", "null")).data->gameSessions.nodes().empty());
}

TEST_F(Answers, MayHoldDataAndErrors) {
    const std::string errors =
        R"("errors":[{"message":"slow","path":["a",0],"extensions":{"code":141}},{"message":"late"}])";
    const auto both = Read<SaveSurveyResult>(R"({"data":{"createSurvey":null},)" + errors + "}");
    EXPECT_TRUE(both.data);
    ASSERT_EQ(both.errors.size(), 2u);
    EXPECT_EQ(both.errors[0].code, "141");
    try {
        both.ThrowIfErrors();
        FAIL();
    } catch (const ClientException& exception) {
        EXPECT_STREQ(exception.what(), "slow\nlate");
    }
    // With errors present, null data is no reason to throw.
    EXPECT_FALSE(Read<SaveSurveyResult>(R"({"data":null,)" + errors + "}").data);
}

TEST_F(Answers, ThatAreWrongGiveOneError) {
    // The first match is replaced: "GameSession", with its closing quote and comma skips
    // GameSessionConnection and GameSessionEdge and hits the session. A text that does not occur
    // makes replace throw std::out_of_range.
    const auto changedBy = [](std::string_view from, std::string_view to) {
        std::string text = List("gameSessions", wholeSession);
        return text.replace(text.find(from), from.size(), to);
    };
    // Where both members are wrong, as with empty data and "many" for errors, the message is about
    // the data, because Build reads it first and the exception skips the rest.
    const std::pair<std::string, std::string> cases[] = {
        {changedBy(R"("localId":"l1",)", ""), "Value cannot be null."},
        {changedBy(R"("objectId":"ada")", R"("objectId":null)"), "Value cannot be null."},
        {changedBy(R"("GameSession",)", R"("User",)"), "Specified method is not supported."},
        {changedBy(R"("GameSession",)", R"("Device",)"), "Specified method is not supported."},
        {changedBy("GameSessionConnection", "UserConnection"), "Specified method is not supported."},
        {changedBy(R"("score":12)", R"("score":"12")"), "Expected a number, found string"},
        {changedBy(R"("id":"s1",)", ""), "The member \"id\" is missing"},
        {changedBy("2024-05-01T", "yesterday "), "Expected a date and time as yyyy-MM-ddTHH:mm:ss.fffZ"},
        {R"({"data":{"gameSessions":{"__typename":"GameSessionConnection","edges":[null]}}})",
            "Expected an object, found null"},
        {R"({"data":{}})", "Value cannot be null."},
        {R"({"data":{},"errors":"many"})", "Value cannot be null."},
        {R"({"errors":"many"})", "The errors of the answer are no list"},
        {R"([{"data":{}}])", "The answer is no object"},
    };
    for (const auto& [text, message] : cases) {
        const auto result = Read<GetGameSessionByLocalIdResult>(text);
        EXPECT_FALSE(result.data) << text;
        ASSERT_EQ(result.errors.size(), 1u) << text;
        EXPECT_EQ(result.errors[0].message, message) << text;
        // The body is written anew from the parsed JSON, so the texts above have to be in the
        // compact form that WriteJson gives.
        EXPECT_EQ(result.errors[0].extensions["body"], text);
    }
    const auto withoutDate = Read<GetGameSessionByLocalIdResult>(changedBy("2024-05-01T", "yesterday "));
    EXPECT_EQ(withoutDate.errors.at(0).extensions["serializedValue"], "yesterday 10:00:00.000Z");
    EXPECT_THROW(Read<GetGameSessionByLocalIdResult>("{}"), MissingValueError);
    // Data that is a list counts as none, so this ends like the empty object above.
    EXPECT_THROW(Read<GetGameSessionByLocalIdResult>(R"({"data":[]})"), MissingValueError);
}

TEST_F(Answers, CountWithoutEntities) {
    std::string text =
        R"({"data":{"best":{"__typename":"GameSessionConnection","edges":[{"__typename":"GameSessionEdge",)"
        R"("node":{"__typename":"GameSession","id":"s1","score":9.5}}]},"sessions":{"__typename":)"
        R"("GameSessionConnection","count":4},"visibleSessions":{"__typename":"GameSessionConnection",)"
        R"("count":3}}})";
    const auto result = Read<GetUserBestScoreAndSessionsCountResult>(text);
    result.ThrowIfErrors();
    EXPECT_EQ(result.data->best.nodes().at(0).score, 9.5);
    EXPECT_EQ(result.data->visibleSessions.count, 3);
    // The answer told only id and score, so the entity exists with its other fields unset.
    EXPECT_EQ(store.currentSnapshot().Find<GameSessionEntity>(sessionId)->objectId, std::nullopt);

    text.replace(text.find("9.5"), 3, "8.5");
    // Takes the count from visibleSessions alone, since that of sessions is 4.
    text.replace(text.find("\"count\":3"), 9, "\"other\":3");
    EXPECT_EQ(Read<GetUserBestScoreAndSessionsCountResult>(text).errors.size(), 1u);
    EXPECT_EQ(store.currentSnapshot().Find<GameSessionEntity>(sessionId)->score, 8.5); // known all the same
}

TEST(GQLClientEntityIdFactory, WritesWhatItReads) {
    const std::string text = R"({"__typename":"Survey","id":"xyz"})";
    const EntityId id = GQLClientEntityIdFactory::Parse(ParseJson(text));
    EXPECT_EQ(id, (EntityId {"Survey", "xyz"}));
    EXPECT_EQ(GQLClientEntityIdFactory::Format(id), text);
    EXPECT_THROW(GQLClientEntityIdFactory::Format({"Device", "xyz"}), NotSupportedError);
}
