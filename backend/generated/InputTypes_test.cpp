/*
 * Checks how input objects become JSON and when they are equal. The first two tests compare exact
 * text, so they also fix the order of fields; the last covers equality and hash codes together.
 */
#include "backend/generated/InputTypes.h"

#include "backend/graphql/HashCode.h"

#include <gtest/gtest.h>

TEST(InputTypes, SendWhatWasSetInTheOrderOfTheSchema) {
    CreateGameSessionFieldsInput session;
    EXPECT_EQ(WriteJson(ToJson(session)), "{}");
    session.score = 0.1f; // exactly the value of the shorter number
    session.createdBy = UserPointerInput {.link = "u1"};
    session.levelPath = std::optional<std::string>();
    // The offset of 120 minutes is written as +02:00. The fraction .2509999 is cut to .250, where
    // rounding would give .251.
    session.startAt = DateTime({2024, 5, 1, 15, 45, 7, 2'509'999}, 120);
    // Set twice on purpose: the later value wins, and the name appears once.
    session.localId = "first";
    session.localId = "local_1";
    EXPECT_EQ(WriteJson(ToJson(session)),
        R"({"localId":"local_1","startAt":"2024-05-01T15:45:07.250+02:00","score":0.10000000149011612,)"
        R"("createdBy":{"link":"u1"},"levelPath":null})");
}

TEST(InputTypes, WriteListsAndNestedObjects) {
    // The roles are skipped, as is write in the public part, and neither shows up in the JSON.
    const ACLInput access {
        .users = std::vector {UserACLInput {"u1", true, false}}, .public_ = PublicACLInput {.read = true}};
    EXPECT_EQ(WriteJson(ToJson(access)),
        R"({"users":[{"userId":"u1","read":true,"write":false}],"public":{"read":true}})");
}

TEST(InputTypes, AreEqualByTheirValues) {
    CreateGameSessionFieldsInput one;
    one.localId = "a";
    CreateGameSessionFieldsInput other = one;
    other.score = std::optional<double>(); // set, but to nothing
    EXPECT_EQ(one, other);
    EXPECT_EQ(HashCode(one), HashCode(other));
    // Zero is a value, unlike nothing, so equality ends here.
    other.score = 0;
    EXPECT_NE(one, other);

    // Makes a new document at each call, always with the same content, to tell identity from
    // content.
    const auto rated = [] {
        return UpdateUserFieldsInput {.eloRatingRecordForVidirIror = std::make_shared<const Json>(1500)};
    };
    const UpdateUserFieldsInput user = rated(), sameUser = user;
    EXPECT_EQ(user, sameUser);
    EXPECT_EQ(HashCode(user), HashCode(sameUser));
    EXPECT_NE(user, rated()); // documents are equal only to themselves
}
