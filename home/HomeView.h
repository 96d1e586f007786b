#pragma once

#include "foundation/catalogue/GameId.h"
#include "foundation/tiles/GameTile.h"
#include "foundation/ui/View.h"

class GridLayout;
class HomeViewModel;
class PromotionPane;
class RowNavigation;
class ScrollView;
class Selectable;
class Tween;

// The grid of tiles from which every game starts. Each player sees them in an order of their own, which stays
// the same, behind some that are the first for everybody.
class HomeView : public View {
public:
    // Set by the template
    std::vector<Template<GameTile>> tileTemplates;
    std::vector<GameId> androidDemoGameIdSequence; // the games that come first
    Ref<GridLayout> gridContainerView;
    Ref<ScrollView> scrollRect;
    Ref<Button> settingsButton;
    Ref<Button> metadataButton;
    Ref<SceneObject> shadow; // below the header, when tiles are behind it
    Ref<PromotionPane> promotionPane;
    Ref<RowNavigation> navigation;

    std::vector<Ref<GameTile>> tiles; // those that are shown, in their order

    // What the measures of the grid are counted in.
    static constexpr float unit = 558.0f / 236;

    static Template<HomeView> StandardTemplate(
        std::vector<Template<GameTile>> tileTemplates, std::vector<GameId> featuredGames);

    void SetModel(std::shared_ptr<HomeViewModel> model);
    const std::shared_ptr<HomeViewModel>& model() const { return model_; }

    void PressTile(const Ref<GameTile>& tile);
    // The first tile with that scene. Does nothing if there is none.
    void PressTile(const std::string& gameSceneName, bool caseInsensitive);
    void ToggleMetadata();
    void OnTapZumaloIcon();

    // Where the tiles are scrolled, and which one is selected. Both outlive the scene.
    void SavePlace(const Ref<GameTile>& openedTile) const;
    void RestorePlace();

    bool OnBackPressed() override { return false; }

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void SortGameTiles();
    void InstantiateActivityTile(const Template<GameTile>& tileTemplate);
    void UpdateMetadataUI(bool isShowing);
    void UpdateColumns();
    void UpdateShadow();
    std::vector<std::vector<Ref<Selectable>>> RowsForKeys() const;

    std::shared_ptr<HomeViewModel> model_;
    std::shared_ptr<Tween> shadowTween_;
    bool isShowingShadow_ = false;
};
