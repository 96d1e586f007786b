/*
 * Checks the schema types through their fields: names and order, initial numbers, the way to JSON
 * and back, and which properties of an input are listed. NamesOf shows all fields of a type, while
 * SetNames shows only what GetInputObject picks from a given value.
 */
#include "backend/schema/Filters.h"
#include "backend/schema/Inputs.h"
#include "backend/schema/Objects.h"
#include "engine/storage/JsonRecord.h"

#include <gtest/gtest.h>

using namespace GraphQLCodeGen::Types;

using Names = std::vector<std::string_view>;

// Needs an object because ForEachField visits values. Declaring it const also makes the compiler
// refuse types with a number that has no initial value.
template <class Type> static Names NamesOf() {
    Names names;
    const Type object;
    ForEachField(object, [&](std::string_view name, const auto&) { names.push_back(name); });
    return names;
}

template <class Input> static Names SetNames(const Input& input) {
    Names names;
    for (const auto& [name, value] : GetInputObject(input))
        names.push_back(name);
    return names;
}

TEST(Schema, HasItsFieldsInOrder) {
    EXPECT_EQ(NamesOf<User>(),
        (Names {"id", "objectId", "createdAt", "updatedAt", "ACL", "username", "email", "emailVerified",
            "authData", "screenNameForVidirIror", "eloRatingRecordForVidirIror", "audioChatForVidirIror",
            "contactEmail"}));
    EXPECT_EQ(NamesOf<UserWhereInput>(),
        (Names {"objectId", "createdAt", "updatedAt", "ACL", "username", "password", "email", "emailVerified",
            "authData", "screenNameForVidirIror", "eloRatingRecordForVidirIror", "audioChatForVidirIror",
            "contactEmail", "id", "OR", "AND", "NOR"}));
    EXPECT_EQ(NamesOf<GameSession>()[5], "localId");
    // One for node, two for each of nine classes and eight others: 1 + 18 + 8 = 27.
    EXPECT_EQ(NamesOf<Query>().size(), 27u);
    // Three for each of nine classes and thirteen others: 27 + 13 = 40.
    EXPECT_EQ(NamesOf<Mutation>().size(), 40u);
    // Role takes the places 0 to 2, so Session starts at 3.
    EXPECT_EQ(NamesOf<Mutation>()[3], "createSession");
    EXPECT_EQ(NamesOf<CreateKioskGameSessionPayload>(), (Names {"kioskGameSession", "clientMutationId"}));
    EXPECT_EQ(int(GameSessionOrder::id_DESC), 39);
}

TEST(Schema, NumbersStartAtZero) {
    const JumpRopeGameInfo game; // would not compile with a number that starts anywhere
    const JumpRopeUserInfo user;
    EXPECT_EQ(game.jumpCount + game.calorie + user.totalJumpCount + user.totalJumpTime, 0);
}

TEST(Schema, ReadsAndWritesObjectsAsJson) {
    // WriteJson must return this very text, so the keys stand in the order of the fields, without
    // spaces, and the missing clientMutationId is written as null.
    const std::string text =
        R"({"class":{"name":"GameSession","schemaFields":[{"name":"score"}]},"clientMutationId":null})";
    const auto payload = FromJson<CreateClassPayload>(ParseJson(text));
    EXPECT_EQ(payload.class_->schemaFields->at(0).name, "score");
    EXPECT_EQ(WriteJson(ToJson(payload)), text);
}

TEST(Schema, InputsTellWhatIsSetAndWhatHasToBe) {
    EXPECT_EQ(SetNames(CreateGameSessionInput()), Names());
    EXPECT_EQ(SetNames(UpdateGameSessionInput()), Names {"id"});
    EXPECT_EQ(SetNames(UserAclInput()), (Names {"userId", "read", "write"}));
    // Creating lists the required fields even though none was set; updating, below, lists none of
    // them.
    EXPECT_EQ(
        SetNames(CreateJumpRopeGameInfoFieldsInput()), (Names {"jumpCount", "calorie", "characterId0"}));
    EXPECT_EQ(SetNames(UpdateJumpRopeGameInfoFieldsInput()), Names());
    EXPECT_EQ(SetNames(CallCloudCodeInput()), Names {"functionName"});
    EXPECT_EQ(SetNames(ReadOptionsInput()), Names());
    EXPECT_EQ(SetNames(SelectInput()), (Names {"query", "key"}));
    EXPECT_EQ(SetNames(LogInWithInput()), Names {"authData"});

    CreateGameSessionFieldsInput session;
    // An assigned 0 counts as set. The names below follow the order of the fields, not of the
    // assignments, and include gameId and createdBy because they are required.
    session.score = 0;
    session.localId = "l1";
    EXPECT_EQ(SetNames(session), (Names {"localId", "gameId", "score", "createdBy"}));

    GameSessionWhereInput filter;
    // An empty list is still set, because its pointer is not null.
    filter.OR = std::make_shared<std::vector<GameSessionWhereInput>>();
    filter.gameId = std::make_shared<StringWhereInput>();
    filter.gameId->equalTo = "";
    const InputObject object = GetInputObject(filter);
    ASSERT_EQ(SetNames(filter), (Names {"gameId", "OR"}));
    // The cast must name the exact type of the field. Comparing the pointers shows that the entry
    // shares the filter's object instead of holding a copy of it.
    EXPECT_EQ(std::any_cast<Object<StringWhereInput>>(object[0].second), filter.gameId);
    EXPECT_EQ(SetNames(*filter.gameId), Names {"equalTo"});
}
