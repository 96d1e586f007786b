/*
 * Ties a game's landing screen to its view model in both directions. OnStart subscribes to the
 * tile and the catalogue, so a new value of either redraws its part, and to the taps of the mod
 * strip. A tap is answered here with a sound and a description and then published on the model;
 * this code switches no mod itself. The model must be set before OnStart, which reads it at once.
 */
#include "progression/GameLandingView.h"

#include "engine/audio/AudioSource.h"
#include "foundation/catalogue/ActivityBase.h"
#include "progression/landing/ModSelectionScrollView.h"
#include "progression/mods/ModManager.h"

using CatalogRef = std::shared_ptr<ModCatalog>;
using ModRef = std::shared_ptr<Mod>;

GameLandingViewModel::GameLandingViewModel(Ref<const GameTile> tile) : gameTile(tile) {
    if (const Ref<ModManager>& manager = ModManager::Instance())
        modCatalog.Set(manager->GetModCatalog(tile->primaryGame()->id));
}

static const char* SoundOfTapOn(const Mod& mod) {
    if (mod.isActive())
        return "switch-off";
    return mod.activatable() ? "switch-on" : "error";
}

void GameLandingView::OnStart() {
    ModSelectionScrollViewModel& strip = *modSelectionScrollView->model;
    model_->gameTile.Subscribe(*this, [this](const Ref<const GameTile>& tile) { UpdateView(*tile); });
    model_->modCatalog.Subscribe(*this, [this, &strip](const CatalogRef& catalog) {
        strip.modCatalogStream.Set(catalog);
        // An empty catalogue also counts as having nothing to activate and gets the hint; a
        // missing one leaves the text alone.
        if (catalog && std::ranges::none_of(catalog->mods, &Mod::activatable))
            Describe(Localized("mods_how_to_win"));
    });
    strip.onTapMod.Subscribe(*this, [this](const CatalogRef& catalog, const ModRef& mod) {
        PlaySound(Sound(SoundOfTapOn(*mod)));
        Describe(mod->activatable() ? mod->modConfig->description : Localized("mods_how_to_win"));
        // Published last, because a subscriber may change the mod, while the sound and the text
        // above go by its state before the tap.
        model_->onTapMod.Publish(catalog, mod);
    });
    strip.onTapInfo.Subscribe(*this, [this](const CatalogRef& catalog, const ModRef& mod) {
        Describe(mod->modConfig->description);
        model_->onTapInfo.Publish(catalog, mod);
    });
}

void GameLandingView::Describe(const LocalizedString& text) {
    if (descriptionText)
        descriptionText->Follow(text);
}

static void ShowIfThere(const PictureRef& picture, UIImage& image, AspectRatioFitter& fitter) {
    if (!picture)
        return;
    image.picture = picture;
    // Width over height: a picture of 400 by 200 gives 2.
    fitter.aspectRatio = picture.size().x / picture.size().y;
}

void GameLandingView::UpdateView(const GameTile& tile) {
    const ActivityBase& game = *tile.primaryGame();
    if (floor)
        floor->color = game.floorColor;
    ShowIfThere(game.thumbnail, *backgroundImage, *backgroundImageAspectRatioFitter);
    ShowIfThere(game.titleImage, *titleImage, *titleImageAspectRatioFitter);
    // With a picture of the title the text is emptied, or the title would show twice.
    if (titleText)
        titleText->Follow(game.titleImage ? TextSource("") : game.title());
}

void GameLandingView::RefreshScrollView() { modSelectionScrollView->RefreshView(); }

void GameLandingView::OnTapPlay() { model_->onTapPlay.Publish(model_->gameTile.value()->primaryGame()); }

// Closed like other views, it would leave an empty screen.
bool GameLandingView::OnBackPressed() {
    OnTapClose();
    return false;
}
