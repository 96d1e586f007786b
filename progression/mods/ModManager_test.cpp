/*
 * Tests the life of a mod through the manager: unlocking, use, exclusion by tag, storage and the
 * effect on activity points. The fixture sets up a manager with the sample mods. Its helpers ask
 * the manager anew at each call, so they also give the current Mods after a reload.
 */
#include "engine/storage/SaveGames.h"
#include "engine/testing/TestWorld.h"
#include "progression/BaseActivityPointsCalculator.h"
#include "progression/testing/SampleMods.h"
#include "progression/testing/TestMods.h"

#include <gmock/gmock.h>

namespace {

class ModManagerTest : public testing::Test {
protected:
    std::shared_ptr<ModCatalog> Catalog() { return mods.GetModCatalog(GameId::WhackAMole); }
    Mod& hammer() { return *mods.GetMod(ModId::WaMMetalHammerLeft); }
    Mod& paw() { return *mods.GetMod(ModId::WaMPawLeft); }

    // Declared before mods, so the world exists by the time AddTestMods runs.
    TestWorld world;
    ModManager& mods = AddTestMods({SampleMods()});
};

// Lets a test choose the base points, so that only the shared conversion in ActivityPointsFor is
// measured.
class Calculator : public BaseActivityPointsCalculator {
public:
    float basePoints = 0;

    void StartRunning() override {}
    void StopRunning() override {}
    int GetActivityPointsToGain() override { return ActivityPointsFor(basePoints); }
};

} // namespace

TEST_F(ModManagerTest, UnitsUnlockThenFillTheInventoryAndAreUsedUp) {
    EXPECT_FALSE(hammer().ActivateMod(nullptr, false));
    hammer().IncrementUnlockOrInventoryCount(2); // the second unit is lost
    EXPECT_EQ(hammer().modState->inventoryCount, 1);
    // 1 + 5 would be 6, but the inventory stops at its maximum of 3.
    hammer().IncrementUnlockOrInventoryCount(5);
    EXPECT_EQ(hammer().modState->inventoryCount, 3);
    hammer().DecrementUnlockOrInventoryCount(1);
    EXPECT_TRUE(hammer().ActivateMod(nullptr, false));
    GiveAndActivateMod(ModId::WaMConstructionTheme);
    // The hammer enters with 3 - 1 = 2 units: after the first game one is left and it stays
    // active, after the second none is and it is off. The theme has to outlast both.
    for (const bool isLeft : {true, false}) {
        mods.ConsumeActiveMods(GameId::WhackAMole);
        EXPECT_EQ(IsModActive(GameId::WhackAMole, hammer().id()), isLeft);
        EXPECT_TRUE(IsModActive(GameId::WhackAMole, ModId::WaMConstructionTheme));
    }
    hammer().ToggleLock();
    EXPECT_TRUE(hammer().isLocked());
    // The theme is still active in its state, so only this switch can empty the list.
    Utils::build().isModEnabled = false;
    EXPECT_TRUE(ActiveModsOf(GameId::WhackAMole).empty());
}

TEST_F(ModManagerTest, ModsThatShareATagExcludeEachOther) {
    EXPECT_THROW(Catalog()->activeTags(), std::logic_error);
    GiveAndActivateMod(ModId::WaMMetalHammerLeft);
    GiveAndActivateMod(ModId::WaMConstructionTheme);
    // Forced, as the paw was given no units. The hammer is switched off although this catalogue
    // holds a different Mod object for it, because the two share one state.
    paw().ActivateMod(Catalog().get(), true);
    EXPECT_FALSE(hammer().isActive());
    EXPECT_EQ(Catalog()->activeMods().size(), 2u);
    EXPECT_EQ(Catalog()->activeTags(), ModTag::LeftHand | ModTag::ExtraLife);
}

TEST_F(ModManagerTest, AnOlderCatalogueLosesNoUnitsAndTheStoredFormStays) {
    // Fetched before the paw changes, and written back further down to show that this does not
    // undo the two units.
    const std::shared_ptr<ModCatalog> older = Catalog();
    paw().IncrementUnlockOrInventoryCount(2);
    mods.UpdateMod(paw());
    // Key and JSON are spelled out so that renaming the key or a field fails here. Only the paw
    // appears, because mods that were never updated have no entry in the overall state.
    EXPECT_EQ(WriteJson(*Saved().Find<Json>("ModOverallState")),
        R"({"state":[{"modId":105,"inventoryCount":0,"unlockCount":2,"isVisible":true,"isActive":false}],"version":0})");
    mods.UpdateModCatalog(*older);
    mods.LoadStateFromLocal();
    EXPECT_EQ(paw().modState->unlockCount, 2);
    EXPECT_FALSE(mods.GetModCatalog(GameId::Reaction));
    // The id exists in the enum and has a name, but none of the sample configurations lists it.
    EXPECT_THROW(mods.GetMod(ModId::StarbloopAlicorn), std::out_of_range);
    EXPECT_EQ(NameOf(ModId::StarbloopAlicorn), "StarbloopAlicorn");
}

TEST_F(ModManagerTest, AStoreThatCannotBeReadIsSetAside) {
    // A plain string where a record is expected makes reading fail.
    Saved().Set("ModOverallState", std::string("scribbles"));
    mods.LoadStateFromLocal();
    EXPECT_THAT(world.TakeErrors(), testing::Contains(testing::HasSubstr("ModOverallState.damaged-1")));
    // Saves under the usual key again, after which the damaged copy must still be there.
    mods.UpdateMod(hammer());
    EXPECT_EQ(Saved().Find<std::string>("ModOverallState.damaged-1"), "scribbles");
}

TEST_F(ModManagerTest, ActiveModsRaiseTheActivityPoints) {
    Calculator& calculator = ActiveScene().Add<Calculator>();
    calculator.gameId = GameId::WhackAMole;
    const auto pointsFor = [&](float basePoints) {
        calculator.basePoints = basePoints;
        return calculator.GetActivityPointsToGain();
    };
    // Without an active mod, 4.5 earns nothing, 5.5 becomes 6 and 12.5 is held at 10.
    for (const auto& [base, points] : {std::pair(4.5f, 0), {5.0f, 5}, {5.5f, 6}, {12.5f, 10}})
        EXPECT_EQ(pointsFor(base), points) << base;
    GiveAndActivateMod(ModId::WaMMetalHammerLeft);
    // The hammer's point comes on top of that limit of 10.
    EXPECT_EQ(pointsFor(10), 11);
    GiveAndActivateMod(ModId::WaMPawLeft);
    EXPECT_EQ(pointsFor(10), 20);
}
