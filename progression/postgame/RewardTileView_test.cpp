#include "progression/postgame/RewardTileView.h"

#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "progression/rewards/ModRewardItem.h"
#include "progression/testing/TestMods.h"

using namespace RewardSystem;

static constexpr ModId anyMod = ModId::WaMPawLeft;

static Mod& AddMod(ModSettings settings) {
    settings.id = anyMod;
    return *AddTestMods({{GameId::WhackAMole, {std::make_shared<ModConfig>(settings)}}}).GetMod(anyMod);
}

TEST(RewardTile, TellsTheKindOfTheModAndHowFarItIs) {
    using enum ModSettings::ConsumableType;
    const std::tuple<ModSettings::ConsumableType, int, const char*> cases[] = {
        {Durable, 2, "\n(Durable)\n2 / 3"},
        {Durable, 3, "\n(Durable)\nUnlocked!"},
        {Consumable, 4, "\n(Consumable)\n2 / 5"},
        {ModSettings::ConsumableType(7), 1, "\n\n"},
    };
    for (const auto& [kind, units, text] : cases) {
        TestWorld world;
        Mod& mod = AddMod({.consumableType = kind, .maxInventoryCount = 5, .requiredUnlockCount = 3});
        for (int unit = 0; unit < units; ++unit)
            mod.IncrementUnlockOrInventoryCount(1);
        const ModRewardItem item(RewardItemRarity::Common, anyMod, units);
        EXPECT_EQ(RewardTileView::GetProgress(&item), text);
    }
}

TEST(RewardTile, KeepsItsImageUnlessItShowsThatOfTheMod) {
    for (const bool showsModImage : {false, true}) {
        TestWorld world;
        AddMod({.image = PictureAsset("icons/cherries")});
        Canvas& screen = AddScreen(ActiveScene());
        RewardTileView& tile = ActiveScene().Add("Tile").Add<RewardTileView>();
        tile.title = AddLabel(screen, {.text = ""});
        tile.progressLabel = AddLabel(screen, {.text = ""});
        const PictureRef picture = Picture("icons/coin");
        tile.tileImage = AddPicture(screen, {.picture = picture});
        tile.showsModImage = showsModImage;

        const auto model = std::make_shared<RewardTileViewModel>();
        model->rewardItem.Set(std::make_shared<ModRewardItem>(RewardItemRarity::Common, anyMod, 2));
        tile.SetModel(model);
        for (int frame = 0; frame < 5; ++frame) { // in which it is loaded
            WaitForWorkers();
            world.Step(0);
        }
        EXPECT_EQ(tile.title->text(), "+2");
        EXPECT_EQ(tile.tileImage->picture == picture, !showsModImage);
    }
}
