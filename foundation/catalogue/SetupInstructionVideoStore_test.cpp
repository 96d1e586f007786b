/*
 * Checks that the viewed flag is stored under a key of its own for each type, and that a stored
 * value of the wrong shape reads as not viewed.
 */
#include "foundation/catalogue/SetupInstructionVideoStore.h"

#include "engine/storage/SaveGames.h"
#include "engine/testing/TestWorld.h"

using Store = SetupInstructionVideoStore;

TEST(SetupInstructionVideoStore, RemembersEachTypeByItself) {
    TestWorld world;
    EXPECT_FALSE(Store::LoadFromLocal(SetupInstructionType::FullBody).viewedBefore);
    Store {SetupInstructionType::FullBody, true}.SaveToLocal();
    EXPECT_TRUE(Store::LoadFromLocal(SetupInstructionType::FullBody).viewedBefore);
    EXPECT_FALSE(Store::LoadFromLocal(SetupInstructionType::HalfBody).viewedBefore);
    EXPECT_EQ(Saved().Find<Json>("SetupInstructionViewStore:FullBody"),
        ParseJson(R"({"type":2,"viewedBefore":true})"));
    // FullBody is stored as 2, so 3 stands for a type without a key, which throws instead of
    // sharing another's record.
    EXPECT_THROW(Store::GetStoreKey(SetupInstructionType(3)), std::out_of_range);

    Saved().Set("SetupInstructionViewStore:FullBody", 7); // is as good as none
    EXPECT_FALSE(Store::LoadFromLocal(SetupInstructionType::FullBody).viewedBefore);
    // The one error comes from the unreadable 7; reading a type that was never saved reports
    // nothing.
    EXPECT_EQ(world.TakeErrors().size(), 1u);
}
