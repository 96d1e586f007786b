/*
 * Fills the grid with a tile for each mod that ShowModTiles brings in and moves one shared set of
 * buttons to the tile that was tapped. Catalogues arrive through modCatalogStream, taps through
 * each tile's own onTapTile. The last tapped tile is kept in selectedTile, and the button handlers
 * get their mod from it through selectedMod, then publish it with the catalogue or change it in
 * place.
 */
#include "gameframework/views/landing/mods/ModSelectionView.h"

#include "engine/ui/interaction/Selection.h"
#include "foundation/ui/ViewManager.h"
#include "progression/landing/ModTiles.h"

static constexpr float gapBelowTile = 8;

void ModSelectionView::OnStart() {
    nonActivatedUseButtonColor_ = useButton->color;
    SetupBindings();
}

void ModSelectionView::SetupBindings() {
    model->modCatalogStream.Subscribe(
        *this, [this](const std::shared_ptr<ModCatalog>& catalog) { RefreshView(catalog); });
}

void ModSelectionView::RefreshView(const std::shared_ptr<ModCatalog>& catalog) {
    for (const Ref<ModSelectionTileView>& added : ShowModTiles(catalog.get(), tileTemplate, *tileContainer)) {
        // Each tile has its own model and so its own broker, which is why every returned tile is
        // subscribed to here.
        added->model->onTapTile.Subscribe(
            *this, [this](const Ref<ModSelectionTileView>& tile) { OnTapTile(*tile); });
        if (added->object().siblingIndex() == 0)
            Select(added->object());
    }
    RefreshUseRemoveButtons();
}

// The tile can be destroyed while selectedTile still refers to it, so that is checked before its
// model is read. Callers take null as nothing selected.
std::shared_ptr<Mod> ModSelectionView::selectedMod() const {
    const bool isThere = selectedTile && !selectedTile->IsMarkedAsDestroyed();
    return isThere ? selectedTile->model->modStream.value() : nullptr;
}

void ModSelectionView::RefreshUseRemoveButtons() {
    const std::shared_ptr<Mod> mod = selectedMod();
    if (!mod)
        return;
    useButton->color = mod->activatable() ? nonActivatedUseButtonColor_ : disabedUseButtonColor;
    // Exactly one of the two is switched on, which SelectUseOrRemoveButton relies on to find its
    // target.
    useButton->object().SetActive(!mod->isActive());
    removeButton->object().SetActive(mod->isActive());
    SelectUseOrRemoveButton();
}

// The keys go on with the one that can be seen.
void ModSelectionView::SelectUseOrRemoveButton() {
    // A view that lies under another one must not take the selection away from it. Without a
    // manager there is no such order to respect.
    if (GetParentViewManager() && GetParentViewManager()->topView() != Ref<View>(*this))
        return;
    for (const Ref<Graphic>& button : {useButton, removeButton})
        if (button->object().IsActiveInScene())
            Select(button->object());
}

void ModSelectionView::OnTapTile(ModSelectionTileView& tile) {
    // A second tap on the same tile closes the buttons, a tap on another tile moves them. This has
    // to be worked out before selectedTile is overwritten.
    const bool isShown = selectedTile != Ref(tile) || !buttonContainer->IsActive();
    selectedTile = tile;
    buttonContainer->SetActive(isShown);
    normalButtonsContainer->SetActive(!selectedMod()->isLocked());
    if (!isShown)
        return;
    Transform& buttons = buttonContainer->transform();
    // From the tile's centre to its lower edge and a gap further: a tile 200 high lowers the
    // buttons by 108.
    const float lowered = UIRectangle::On(tile.object()).size().y / 2 + gapBelowTile;
    buttons.SetPosition(tile.transform().position());
    buttons.SetLocalPosition(buttons.localPosition() - glm::vec3(0, lowered, 0));
    // Comes after the container is switched on, since a button in a hidden container isn't active
    // in the scene and wouldn't be selected.
    RefreshUseRemoveButtons();
}

void ModSelectionView::PublishSelected(ModSelectionViewModel::ModBroker& broker) {
    if (const std::shared_ptr<Mod> mod = selectedMod())
        broker.Publish(model->modCatalogStream.value(), mod);
}

void ModSelectionView::OnTapInfoButton() {
    if (!selectedMod())
        return;
    // selectedTile stays set, so the next tap on this tile finds the container hidden and opens it
    // again.
    buttonContainer->SetActive(false);
    Select(selectedTile->object());
    PublishSelected(model->onTapInfo);
}

void ModSelectionView::ChangeSelected(const std::function<void(Mod&)>& change) {
    const std::shared_ptr<Mod> mod = selectedMod();
    if (!mod)
        return;
    change(*mod);
    // The mod was altered in place, so the stream gets the same pointer again; the tile draws from
    // its subscription to that stream.
    selectedTile->model->modStream.Set(mod);
}

void ModSelectionView::OnTapDevIncreaseCountButton() {
    ChangeSelected([](Mod& mod) { mod.IncrementUnlockOrInventoryCount(1); });
}

void ModSelectionView::OnTapDevDecreaseCountButton() {
    ChangeSelected([](Mod& mod) { mod.DecrementUnlockOrInventoryCount(1); });
}

void ModSelectionView::OnTapDevToggleUnlockButton() { ChangeSelected(&Mod::ToggleLock); }
