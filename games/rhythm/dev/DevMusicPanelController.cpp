/*
 * Builds one button per collection and game mode and lets a click choose what that mode offers.
 * The choice is kept in the shared musicMenuData, not in the items: a click writes it there, and
 * RefreshAll then recolours the items from what it reads back. OnStart fills both containers
 * before the first refresh, because that loops over items_.
 */
#include "games/rhythm/dev/DevMusicPanelController.h"

#include "engine/render/Color.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "games/rhythm/app/SceneTransitionDataPasser.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/MusicCollection.h"
#include "games/rhythm/beatmap/MusicMenuConfig.h"

#include <vector>

namespace Rhythm {

static constexpr Color highlight {1, 0.922f, 0.016f, 1};

void DevCollectionItem::SetMusicCollection(MusicCollectionPtr aCollection) {
    collection_ = std::move(aCollection);
    button->label->SetText(collection_->name);
}

void DevCollectionItem::SetHighlighted(bool highlighted) {
    button->object().Find<Graphic>()->color = highlighted ? highlight : white;
}

void DevMusicPanelController::OnStart() {
    InitializeCollection(catchCollections, *catchCollectionContainer, GameModeType::Catch);
    InitializeCollection(slashCollections, *slashCollectionContainer, GameModeType::Slash);
    RefreshAll();
}

void DevMusicPanelController::InitializeCollection(
    const std::vector<MusicCollectionPtr>& collections, SceneObject& container, GameModeType type) {
    for (const MusicCollectionPtr& collection : collections) {
        DevCollectionItem& item = collectionItemTemplate.Instantiate(container);
        item.SetMusicCollection(collection);
        item.gameModeType = type;
        // Holds its own copy of the shared pointer and the mode, so the click does not depend on
        // the loop variable or the parameter.
        item.button->clicked.Subscribe(
            *this, [this, collection, type] { ItemOnButtonClicked(collection, type); });
        items_.push_back(item);
    }
}

void DevMusicPanelController::RefreshAll() {
    const MusicMenuConfig& menu = SceneTransitionDataPasser::Instance()->musicMenuData;
    for (const Ref<DevCollectionItem>& item : items_) {
        const MusicCollectionPtr offered = menu.GetCollectionByGameModeType(item->gameModeType);
        // A mode without a chosen collection gives null and leaves its items white. Comparing
        // within the item's own mode keeps a collection listed under both modes from lighting up
        // in the other.
        item->SetHighlighted(offered && offered->id == item->GetCollection()->id);
    }
}

void DevMusicPanelController::ItemOnButtonClicked(const MusicCollectionPtr& collection, GameModeType type) {
    SceneTransitionDataPasser::Instance()->musicMenuData.SetCollection(collection, type);
    RefreshAll();
}

} // namespace Rhythm
