#include "engine/storage/SaveGames.h"

#include "engine/testing/TestWorld.h"

namespace {

struct Wallet {
    std::int32_t coins = 0;
    std::vector<std::string> items;
};

struct OtherWallet {
    std::string coins;
};

} // namespace

TEST(SaveGames, TellNoneFromUnreadable) {
    TestWorld world;
    EXPECT_FALSE(Saved().Find<Wallet>("wallet"));

    Saved().Set("wallet", Wallet {.coins = 3, .items = {"hat"}});
    EXPECT_EQ(Saved().Find<Wallet>("wallet")->items, std::vector<std::string> {"hat"});
    EXPECT_THROW(Saved().Find<OtherWallet>("wallet"), JsonError);

    Saved().Set("wallet", Wallet {.coins = 4});
    EXPECT_EQ(Saved().Find<Wallet>("wallet")->items.size(), 0);
    EXPECT_FALSE(Saved().Find<Wallet>("other wallet"));

    Saved().Delete("wallet");
    EXPECT_FALSE(Saved().Find<Wallet>("wallet"));
}

TEST(SaveGameTransactions, StoreAllOrNothing) {
    TestWorld world;
    Saved().InTransaction([] { Saved().Set("coins", 30); });
    const auto failHalfway = [] {
        Saved().Set("coins", 0);
        throw StorageError("The disk is full");
    };
    EXPECT_THROW(Saved().InTransaction(failHalfway), StorageError);
    EXPECT_EQ(SaveGames().Find<int>("coins"), 30);
}
