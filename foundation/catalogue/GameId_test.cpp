/*
 * Pins the numbers and texts of the game ids, the searches in both directions and the membership
 * in groups, so that a row moved in the table is noticed.
 */
#include "foundation/catalogue/GameId.h"

#include <gtest/gtest.h>

using namespace GameIdMethods;

TEST(GameId, KeepsItsNumbersAndTexts) {
    EXPECT_EQ(int(GameId::JambooParty), 18);
    EXPECT_EQ(int(GameId::DribbleBallControl), 38);
    EXPECT_EQ(StringValue(GameId::ConeKnockout), "coneKnockoutV2");
    EXPECT_EQ(DisplayName(GameId::HoleInAWall), "Pose!");
    // gameIdCount is the first number past the table.
    EXPECT_EQ(DisplayName(GameId(gameIdCount)), "");
}

TEST(GameId, IsFoundByItsTexts) {
    for (int number = 0; number < gameIdCount; ++number) {
        // The round trip also fails if two rows share a text, since the search stops at the first.
        EXPECT_EQ(StringToGameId(StringValue(GameId(number))), GameId(number));
        EXPECT_EQ(FromName(Name(GameId(number))), GameId(number));
    }
    // This is a Name; the StringValue begins with a small letter.
    EXPECT_EQ(StringToGameId("Reaction"), std::nullopt);
    EXPECT_EQ(StringToGameId(""), std::nullopt);
}

TEST(GameId, KnowsItsGroups) {
    EXPECT_TRUE(IsTwoPlayerGame(GameId::TwoPlayerReaction));
    EXPECT_FALSE(IsTwoPlayerGame(GameId::Reaction));
    EXPECT_TRUE(IsJambooPartyMiniGame(GameId::DirtyDigger));
    EXPECT_FALSE(IsJambooPartyMiniGame(GameId::Melodrix));
    EXPECT_TRUE(IsSetupRecordingSupported(GameId::LaserDodge));
    EXPECT_FALSE(IsSetupRecordingSupported(GameId::Reaction));
    EXPECT_EQ(AssociatedGameIds(GameId::JambooParty).size(), 9u);
}
