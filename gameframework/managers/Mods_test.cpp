/*
 * Tests the two ways to the mods of a game: cards on the landing view itself, and a separate list
 * behind a button. Open puts a manager straight into the active scene, and the tests then work it
 * by keys and taps through a simulated person. Checks compare what the views show with the state
 * held by the shared mod manager, and in one case with what was written to storage.
 */
#include "engine/storage/SaveGames.h"
#include "engine/ui/interaction/Selection.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/managers/SingleClassicARGameManager.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/testing/TestGames.h"
#include "gameframework/testing/TestPerson.h"
#include "gameframework/views/landing/mods/ModDetailsView.h"
#include "gameframework/views/landing/mods/ModSelectionView.h"
#include "progression/GameLandingView.h"
#include "progression/landing/ModSelectionScrollTileView.h"
#include "progression/testing/SampleMods.h"
#include "progression/testing/TestMods.h"

#include <gmock/gmock.h>

namespace {

// The player has the hammer, and one of the paw's three units.
class ModsTest : public testing::Test {
protected:
    // One unit is all the hammer needs, while the paw needs three and so stays locked at 1/3. The
    // tests below rely on having one mod of either kind.
    ModsTest() {
        hammer->IncrementUnlockOrInventoryCount(1);
        mods.GetMod(ModId::WaMPawLeft)->IncrementUnlockOrInventoryCount(1);
    }

    SingleClassicARGameManager& Open(GameId game, bool useGameLandingView) {
        SceneObject& screens = ActiveScene().Add("Screens");
        screens.SetActive(false);
        auto& manager = ActiveScene().Add("Manager").Add<SingleClassicARGameManager>([&](auto& added) {
            added.gameTilePrefab = TestTile({TestGame(game)});
            added.gameUIManager = screens.Add<GameUIManager>();
            added.mainGameObject = ActiveScene().Add("Game");
            added.mainGameObject->SetActive(false);
            added.useGameLandingView = useGameLandingView;
        });
        person.Wait(1);
        return manager;
    }

    // The pause lets the focus move or a view open before the next key arrives.
    void Press(std::initializer_list<Key> keys) {
        for (const Key key : keys) {
            person.input.Tap(key);
            person.Wait(0.4f);
        }
    }

    TestWorld world;
    TestBackend backend;
    TestPerson person {world};
    ModManager& mods = AddTestMods({SampleMods()});
    // Initialised from the field above it, so the order of these members matters.
    const std::shared_ptr<Mod> hammer = mods.GetMod(ModId::WaMMetalHammerLeft);
};

} // namespace

TEST_F(ModsTest, AreSwitchedByKeysOnTheirLandingView) {
    SingleClassicARGameManager& manager = Open(GameId::WhackAMole, true);
    const auto cards = ActiveScene().FindAllInChildren<ModSelectionScrollTileView>();
    ASSERT_EQ(cards.size(), 3u);
    // The first card is the hammer, with one unit in stock of the three that fit.
    EXPECT_EQ(cards[0]->consumableCountText->text(), "1/3");
    EXPECT_TRUE(person.WaitUntil([&] { return bool(cards[0]->icon->picture); }));
    EXPECT_TRUE(cards[1]->lockedView->IsActive());
    EXPECT_TRUE(cards[1]->title->object().IsActiveInScene());
    EXPECT_EQ(cards[1]->title->text(), mods.GetMod(ModId::WaMPawLeft)->DisplayName());
    EXPECT_EQ(cards[1]->durableProgressText->text(), "1/3");

    // Moves the focus from the play button up to the first card.
    Press({Key::Up, Key::Left});
    // The same key toggles the mod: on, off, then on again.
    for (const bool isActive : {true, false, true}) {
        Press({Key::Return});
        EXPECT_EQ(hammer->isActive(), isActive);
        EXPECT_EQ(cards[0]->appliedModIcon->IsActive(), isActive);
    }
    // Down leads back to the play button, so the game can be started without leaving the keys.
    Press({Key::Down, Key::Return});
    EXPECT_TRUE(manager.mainGameObject->IsActive());
}

TEST_F(ModsTest, AreUsedByKeysInTheirListAndRememberedWhenItIsClosed) {
    SingleClassicARGameManager& manager = Open(GameId::WhackAMole, false);
    person.Tap("Mods");
    person.Wait(1);
    const Ref<ModSelectionView> list = manager.FindTopViewOfType<ModSelectionView>();
    Press({Key::Return, Key::Return});
    EXPECT_TRUE(hammer->isActive());
    EXPECT_EQ(list->selectedTile->backgroundMpImage->look.outlineColor, Look::lime);
    // The focus has stayed on the same button, which now takes the mod off again.
    Press({Key::Return});
    EXPECT_FALSE(hammer->isActive());

    Press({Key::Right, Key::Return, Key::Escape});
    ASSERT_TRUE(manager.FindTopViewOfType<ModDetailsView>());
    Press({Key::Return});
    EXPECT_EQ(SelectedObject(), Ref(list->selectedTile->object()));
    // Nothing has reached the overall state yet; that happens when the list is closed.
    EXPECT_TRUE(mods.overallStateStream.value()->state.empty());
    person.Tap("Close");
    person.Wait(0.5f);
    // Reading the state back from storage shows that closing the list wrote it, and not merely
    // that memory still holds it.
    mods.LoadStateFromLocal();
    EXPECT_TRUE(IsModActive(GameId::WhackAMole, hammer->id()));
    EXPECT_EQ(manager.viewStack.size(), 1u);
}

TEST_F(ModsTest, TheirListClosesEvenIfNothingCanBeSaved) {
    SingleClassicARGameManager& manager = Open(GameId::WhackAMole, false);
    person.Tap("Mods");
    person.Wait(0.5f);
    // A second connection to the same storage plays the other program. Both the tap and the wait
    // are inside its transaction, so the attempt to save runs into the lock.
    SaveGames otherProgram;
    otherProgram.InTransaction([&] {
        otherProgram.Set("a record", 1); // from here on, nobody else can write
        person.Tap("Close");
        person.Wait(0.5f);
    });
    // The landing view alone is left: the failure is logged once and does not keep the list open.
    EXPECT_EQ(manager.viewStack.size(), 1u);
    EXPECT_THAT(world.TakeErrors(), testing::SizeIs(1));
}

TEST_F(ModsTest, TheListIgnoresTapsForATileThatHasGone) {
    SingleClassicARGameManager& manager = Open(GameId::WhackAMole, false);
    person.Tap("Mods");
    person.Wait(0.5f);
    const Ref<ModSelectionView> list = manager.FindTopViewOfType<ModSelectionView>();
    const auto tiles = list->object().FindAllInChildren<ModSelectionTileView>();
    // The second tile is the locked paw, so selecting it must not bring up the buttons for a mod
    // that can be used.
    tiles[1]->OnTapModTile();
    EXPECT_EQ(tiles[1]->countText->text(), "1 / 3");
    EXPECT_FALSE(list->normalButtonsContainer->IsActive());

    // With both limits at zero, a progress worked out as a share of them would divide zero by
    // zero; the bar is expected to be empty.
    const auto nothingFits =
        std::make_shared<ModConfig>(ModSettings {.maxInventoryCount = 0, .requiredUnlockCount = 0});
    const auto only = std::make_shared<Mod>(nothingFits, std::make_shared<ModState>());
    // The new catalogue has one mod, so the second tile is destroyed while it is still the
    // selected one.
    list->model->modCatalogStream.Set(std::make_shared<ModCatalog>(ModCatalog {GameId::WhackAMole, {only}}));
    person.Wait(0.1f);
    EXPECT_FALSE(tiles[1]);
    EXPECT_EQ(tiles[0]->progressMpImage->fillAmount, 0);
    // Fails the test if either button still publishes a use of the mod whose tile has gone.
    list->model->onTapUseMod.Subscribe(*list, [](const auto&, const auto&) { ADD_FAILURE(); });
    list->OnTapUseModButton();
    list->OnTapRemoveModButton();
}

TEST_F(ModsTest, AGameWithoutModsOrWithModsOffHasNoButtonForThem) {
    SceneObject& withoutMods = Open(GameId::Reaction, false).object();
    EXPECT_FALSE(TestPerson::FindButton("Mods"));
    // Removed at once, so that the search for the button below can't find anything of the first
    // manager.
    withoutMods.DestroyNow();
    // This game does have mods and the landing view for them is asked for, so the switch alone
    // accounts for their absence.
    Utils::build().isModEnabled = false;
    SingleClassicARGameManager& manager = Open(GameId::WhackAMole, true);
    EXPECT_FALSE(manager.gameLandingView);
    EXPECT_FALSE(TestPerson::FindButton("Mods"));
}
