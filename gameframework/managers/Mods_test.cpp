#include "engine/testing/TestWorld.h"
#include "foundation/configuration/Utils.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/managers/SingleClassicARGameManager.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/testing/TestGames.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "gameframework/views/landing/ModDetailsView.h"
#include "gameframework/views/landing/ModSelectionView.h"
#include "progression/GameLandingView.h"
#include "progression/testing/TestMods.h"

namespace {

ModCatalogConfig OneHat() {
    return {GameId::WhackAMole, {std::make_shared<ModConfig>(ModSettings {.id = ModId::WaMPawLeft})}};
}

class Landing : public GameLandingView {
public:
    void SetModel(std::shared_ptr<GameLandingViewModel> model) override {
        model->modCatalog.Subscribe(*this, [this](const auto&) { ++draws; });
    }

    int draws = 0;
};

class Details : public ModDetailsView {
public:
    void SetModel(std::shared_ptr<ModDetailsViewModel> shown) override { model = std::move(shown); }

    std::shared_ptr<ModDetailsViewModel> model;
};

template <class Base, class T> Template<Base> TemplateOf() {
    return {"View", [](SceneObject& object) -> Base& {
                MakeScreen(object, {});
                return object.Add<T>();
            }};
}

class ModsTest : public testing::Test {
protected:
    ModsTest() { hat->IncrementUnlockOrInventoryCount(1); }

    SingleClassicARGameManager& Open(GameId game, bool useGameLandingView) {
        return ActiveScene().Add("Manager").Add<SingleClassicARGameManager>(
            [&](SingleClassicARGameManager& manager) {
                manager.gameTilePrefab = TestTile({TestGame(game)});
                manager.gameUIManager =
                    ActiveScene()
                        .Add("Screens", [](SceneObject& object) { object.SetActive(false); })
                        .Add<GameUIManager>();
                manager.mainGameObject = ActiveScene().Add("Game");
                manager.mainGameObject->SetActive(false);
                manager.useGameLandingView = useGameLandingView;
                manager.gameLandingViewPrefab = TemplateOf<GameLandingView, Landing>();
                manager.modSelectionViewPrefab = TemplateOf<ModSelectionView, ModSelectionView>();
                manager.modDetailsViewPrefab = TemplateOf<ModDetailsView, Details>();
            });
    }

    void Settle() {
        for (int i = 0; i < 4; ++i)
            world.Step(0.1f);
    }

    TestWorld world;
    TestBackend backend;
    ModManager& mods = AddTestMods({OneHat()});
    const std::shared_ptr<ModCatalog> catalog = mods.GetModCatalog(GameId::WhackAMole);
    const std::shared_ptr<Mod> hat = catalog->mods.front();
};

} // namespace

TEST_F(ModsTest, AreSwitchedOnTheirLandingView) {
    SingleClassicARGameManager& manager = Open(GameId::WhackAMole, true);
    Settle();
    Landing& view = dynamic_cast<Landing&>(*manager.gameLandingView);
    for (const bool isActive : {true, false}) {
        const int draws = view.draws;
        manager.gameLandingViewModel->onTapMod.Publish(catalog, hat);
        EXPECT_EQ(hat->isActive(), isActive);
        EXPECT_EQ(view.draws, draws + 1);
    }
    manager.gameLandingViewModel->onTapPlay.Publish(nullptr);
    Settle();
    EXPECT_TRUE(manager.mainGameObject->IsActive());
}

TEST_F(ModsTest, AreRememberedWhenTheirListIsClosed) {
    SingleClassicARGameManager& manager = Open(GameId::WhackAMole, false);
    Settle();
    manager.gameTileDetailsViewModel->onTapModSelection.Publish();
    Settle();
    ModSelectionViewModel& list = *manager.FindTopViewOfType<ModSelectionView>()->model;
    list.onTapInfo.Publish(catalog, hat);
    Settle();
    const auto details = manager.FindTopViewOfType<Details>()->model;
    details->onTapUseMod.Publish(catalog, hat);
    details->onTapClose.Publish();
    Settle();
    EXPECT_TRUE(hat->isActive());
    EXPECT_TRUE(mods.overallStateStream.value()->state.empty());
    list.onTapClose.Publish();
    Settle();
    mods.LoadStateFromLocal();
    EXPECT_TRUE(mods.GetMod(hat->id())->isActive());
    EXPECT_EQ(manager.viewStack.size(), 1u);
}

TEST_F(ModsTest, AGameWithoutModsHasNoList) {
    SingleClassicARGameManager& manager = Open(GameId::Reaction, false);
    Settle();
    manager.gameTileDetailsViewModel->onTapModSelection.Publish();
    Settle();
    EXPECT_EQ(manager.viewStack.size(), 1u);
}
