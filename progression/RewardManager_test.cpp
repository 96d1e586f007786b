/*
 * Tests the coins, their meter, the draw of prizes and the storing of a payout together, in a test
 * world with sample mods. No screen template is set, so a flow makes its payout and then throws,
 * which EndGame expects; the tests look at the state left behind. Their numbers rest on a full bar
 * of 30 coins and on drawsPerChest, which is five draws for each full bar.
 */
#include "progression/RewardManager.h"

#include "engine/storage/SaveGames.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "progression/ProgressManager.h"
#include "progression/testing/SampleMods.h"
#include "progression/testing/TestMods.h"

#include <gmock/gmock.h>

namespace {

using enum RewardItemRarity;

// Written out instead of calling GetStoreKey: a changed key would no longer find the coins of
// existing players, and here it fails a test.
constexpr const char* coinKey = "virtualCurrency:activityCoin";

// Each item is worth one unit, so the count of an aggregated item equals the number of times it
// was drawn.
std::shared_ptr<ModRewardItem> Item(ModId id, RewardItemRarity rarity = Common) {
    return std::make_shared<ModRewardItem>(rarity, id, 1);
}

std::vector<std::string> TextsOf(const RewardItems& items) {
    std::vector<std::string> texts;
    for (const std::shared_ptr<RewardItem>& item : items)
        texts.push_back(dynamic_cast<ModRewardItem&>(*item).ToString());
    return texts;
}

// Without screens: a flow pays out, and then fails.
class RewardManagerTest : public testing::Test {
protected:
    RewardManagerTest() { rewards.genericRewardItemCatalog = catalog; }

    // Looked up at each call, because Initialize replaces the store and a kept reference would
    // miss that.
    VirtualCurrencyStore& coins() { return *progress.activityCoinStore; }

    void EndGame(int points) {
        const auto flow =
            rewards.StartPostGameSummaryFlow({.gameId = GameId::WhackAMole, .activityPointsToGain = points});
        // Errors of the payout itself are caught and logged inside the flow, so the exception that
        // arrives here is the one about the missing screen template.
        EXPECT_THROW(flow.result(), std::exception);
    }

    // Members are built in this order, so the world comes before the scene's components. The
    // constructor's body, which hands over the catalogue, runs after the last of them.
    TestWorld world;
    ModManager& mods = AddTestMods({SampleMods()});
    ProgressManager& progress = ActiveScene().Add<ProgressManager>();
    RewardManager& rewards = ActiveScene().Add<RewardManager>();
    const std::shared_ptr<RewardItemCatalog> catalog = std::make_shared<RewardItemCatalog>();
};

} // namespace

TEST_F(RewardManagerTest, CoinsAreCappedSavedAndNotOverspent) {
    EXPECT_FALSE(Saved().Find<Json>(coinKey));
    // 35 is cut to 30, spending 31 is refused and leaves the 30, and 30 - 18 = 12 is what gets
    // stored.
    EXPECT_EQ(coins().Gain(35, false), 30);
    EXPECT_FALSE(coins().Spend(31, false));
    EXPECT_TRUE(coins().Spend(18, false));
    EXPECT_EQ(WriteJson(*Saved().Find<Json>(coinKey)), R"({"type":1,"amount":12.0})");

    // A bare number in place of the stored object cannot be read, so Initialize sets it aside and
    // starts again from 0.
    Saved().Set(coinKey, 7);
    progress.Initialize();
    EXPECT_THAT(world.TakeErrors(), testing::Contains(testing::HasSubstr("activityCoin.damaged-1")));
    EXPECT_EQ(coins().amount.value(), 0);
}

TEST_F(RewardManagerTest, TheMeterShowsTheCoinsAndATapLeavesThemOneShortOfAFullBar) {
    coins().Gain(12, false);
    const Ref<ProgressMeterBar> meter = progress.ShowProgressMeter(AddScreen(ActiveScene()).object(), 3);
    // The meter copies its amounts to the label and the bar once a frame, so a step is needed
    // before looking at them.
    world.Step(1);
    EXPECT_EQ(meter->barTextLabel->text(), "12/30");
    EXPECT_FLOAT_EQ(meter->progressBarTransform->anchorMax().x, 0.4f);
    // From 12 the tap adds 17, from 30 it takes one away.
    for (const float before : {12.0f, 30.0f}) {
        coins().Gain(before - coins().amount.value(), false);
        meter->object().Find<Button>()->Click();
        world.Step(0.5f);
        EXPECT_EQ(meter->barTextLabel->text(), "29/30") << before;
    }
    // The steps add up to 1 + 0.5 + 0.5 + 1.1 = 3.1 seconds, just past the 3 after which the meter
    // goes.
    world.Step(1.1f);
    EXPECT_FALSE(meter);
}

TEST_F(RewardManagerTest, AFullBarIsSpentAndOnlyARewardedGameUsesUpMods) {
    catalog->modRewardItems = {Item(ModId::WaMPawLeft)};
    GiveAndActivateMod(ModId::WaMMetalHammerLeft);
    // Without points there is no payout, so the active mod is not used up.
    EndGame(0);
    EXPECT_TRUE(IsModActive(GameId::WhackAMole, ModId::WaMMetalHammerLeft));
    // 25 coins are less than a bar: the mod is consumed, but nothing is drawn.
    EndGame(25);
    EXPECT_FALSE(IsModActive(GameId::WhackAMole, ModId::WaMMetalHammerLeft));
    EXPECT_TRUE(mods.GetMod(ModId::WaMPawLeft)->isLocked());
    // 25 + 10 is capped at 30, which is one bar; it is spent whole and its draws unlock the paw.
    EndGame(10);
    EXPECT_EQ(coins().amount.value(), 0);
    EXPECT_TRUE(mods.GetMod(ModId::WaMPawLeft)->activatable());
}

TEST_F(RewardManagerTest, DrawsStopWhenNothingIsLeftToWin) {
    catalog->modRewardItems = {Item(ModId::WaMPawLeft)};
    // The paw can no longer be won after three units, so the loop ends before its fifth draw.
    EXPECT_THAT(TextsOf(rewards.DrawRewardItems(*catalog, 5)),
        testing::ElementsAre("[ModRewardItem]: ModId = WaMPawLeft, Count = 3"));
    // With the paw used up, all five draws go to the new item.
    catalog->modRewardItems.push_back(Item(ModId::WaMMetalHammerLeft));
    EXPECT_THAT(TextsOf(rewards.DrawRewardItems(*catalog, 5)),
        testing::ElementsAre("[ModRewardItem]: ModId = WaMMetalHammerLeft, Count = 5"));
}

TEST_F(RewardManagerTest, RaritiesComeAsOftenAsTheirWeightsSay) {
    constexpr int drawCount = 100'000;
    catalog->autoGenerateRewardItemsFromAllMods = true;
    RewardItems items = catalog->rewardItems();
    items.push_back(Item(ModId::WaMPawRight, Epic)); // more items do not make a rarity likelier
    const DropTable table = catalog->dropTable();
    std::map<RewardItemRarity, int> counts;
    // Picking without Obtain leaves the items as they are, so each pick has the same chances.
    for (int i = 0; i < drawCount; ++i)
        ++counts[PickRewardItem(items, table)->rarity];
    // With 100,000 picks the standard deviation of a share is at most about 0.0016, so a tolerance
    // of 0.005 is more than three of them and chance rarely fails the test.
    for (const auto& [rarity, weight] : table)
        EXPECT_NEAR(float(counts[rarity]) / drawCount, weight, 0.005f);
}

TEST_F(RewardManagerTest, ADrawWithoutCommonItemsStillHasAPrize) {
    const RewardItems items {Item(ModId::WaMPawLeft, Rare), Item(ModId::WaMPawRight, Epic)};
    // Weights of zero still yield an item, and so does a table that does not list the rarity of
    // the only item there is.
    EXPECT_EQ(PickRewardItem(items, {{Rare, 0}, {Epic, 0}}), items[1]);
    EXPECT_EQ(PickRewardItem(items, {{Rare, 1}}), items[0]);
    EXPECT_EQ(PickRewardItem({items[1]}, {{Common, 1}}), items[1]);
    catalog->dropTableRows.push_back({Rare, 1});
    EXPECT_THROW(catalog->dropTable(), std::invalid_argument);
}

// A second connection to the file sees what a killed program would leave behind.
TEST_F(RewardManagerTest, AKillAtAnyMomentLeavesCoinsOrPrizesButNeverBothOrNeither) {
    catalog->modRewardItems = {Item(ModId::WaMConstructionTheme)};
    coins().Gain(25, false);
    SaveGames afterKill;
    std::set<std::pair<float, int>> leftBehind; // coins and units
    // Notes what the second connection can read at this moment. Equal sightings fall together in
    // the set, so only distinct states remain.
    const auto kill = [&](const auto&) {
        int units = 0;
        // Before the first prize is stored there is no entry, which counts as no units.
        const Json stored = afterKill.Find<Json>("ModOverallState").value_or(ParseJson(R"({"state":[]})"));
        for (const Json& state : stored["state"])
            units += ReadMember<int>(state, "unlockCount");
        leftBehind.emplace(ReadMember<float>(*afterKill.Find<Json>(coinKey), "amount"), units);
    };
    coins().amount.Subscribe(rewards, kill); // before every single save
    mods.overallStateStream.Subscribe(rewards, kill);
    // 25 + 10 is capped at 30 and spent to 0 for five units. If the steps were stored one by one,
    // states such as 30 coins without units would turn up too.
    EndGame(10);
    // The transaction ends after the last callback, so its result is only seen by looking once
    // more.
    kill(0);
    EXPECT_EQ(leftBehind, (std::set<std::pair<float, int>> {{25, 0}, {0, 5}}));
}

TEST_F(RewardManagerTest, ADrawThatFailsCostsNothing) {
    catalog->modRewardItems = {Item(ModId::SkipnikBull)}; // of no game here
    coins().Gain(25, false);
    // The draw throws after the coins were gained and spent; the rollback and the reload bring
    // back the 25.
    EndGame(10);
    EXPECT_EQ(coins().amount.value(), 25);
    EXPECT_THAT(world.TakeErrors(), testing::Contains(testing::StartsWith("The rewards cannot be stored: ")));
}
