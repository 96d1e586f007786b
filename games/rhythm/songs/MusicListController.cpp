/*
 * Makes one list item for each song of the collection, gives their views to the carousel, and
 * turns the carousel's index events into song events. The collection, items_ and the carousel
 * share one numbering, so an index from any of them finds the same song. Difficulty and game mode
 * are kept here as well as in the items, so that items made later start with the current values.
 */
#include "games/rhythm/songs/MusicListController.h"

#include "engine/async/TaskGroups.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/carousel/GalleryItemView.h"

namespace Rhythm {

void MusicListController::OnCreated() {
    GallerySelectionManager& gallery = *gallerySelectionManager;
    // at() throws for an index outside the collection, where SongAt would give null.
    const auto songOf = [this](int index) { return musicCollection->musicInfos.at(std::size_t(index)); };
    gallery.QuickIndexChanged.Subscribe(*this, [this, songOf](int oldIndex, int newIndex) {
        // An old index of -1 means that nothing was selected before: -1 to 0 is raised with true,
        // 0 to 1 with false.
        QuickMusicChanged.Raise(songOf(newIndex), oldIndex == -1);
    });
    gallery.ConfirmedIndexChanged.Subscribe(*this, [this, songOf](int oldIndex, int newIndex) {
        ConfirmedMusicChanged.Raise(songOf(newIndex), oldIndex == -1);
    });
    gallery.InitIndexSet.Subscribe(*this, [this, songOf](int index) { InitMusicSet.Raise(songOf(index)); });
    // The handlers are subscribed by now, so index events raised while the carousel takes its
    // items are passed on.
    if (musicCollection)
        RecreateAllItems();
}

MusicInfoPtr MusicListController::SongAt(int index) const {
    const bool exists = musicCollection && index >= 0 && index < int(musicCollection->musicInfos.size());
    return exists ? musicCollection->musicInfos[index] : nullptr;
}

void MusicListController::SetMusicCollection(MusicCollectionPtr aMusicCollection) {
    musicCollection = std::move(aMusicCollection);
    RecreateAllItems();
}

void MusicListController::RecreateAllItems() {
    items_.clear();
    std::vector<Ref<GalleryItemView>> views;
    // SongAt gives null past the end, which stops the loop. Without a collection it stops at once
    // and the carousel gets an empty list.
    for (int index = 0; SongAt(index); ++index) {
        items_.push_back(CreateItem(SongAt(index)));
        views.push_back(items_.back()->galleryItemView);
    }
    gallerySelectionManager->SetItems(std::move(views));

    // The carousel only tells of indexes that change, but the same index is now another song.
    if (const MusicInfoPtr song = CurrentConfirmedMusicInfo())
        ConfirmedMusicChanged.Raise(song, true);
    if (const MusicInfoPtr song = CurrentQuickMusicInfo())
        QuickMusicChanged.Raise(song, true);
}

MusicListItem& MusicListController::CreateItem(MusicInfoPtr info) {
    MusicListItem& item = musicListItemTemplate.Instantiate(*gallerySelectionManager->itemsContainer);
    item.SetMusicInfo(std::move(info));
    item.SetDifficulty(difficulty_);
    item.SetGameModeType(gameModeType_);
    item.StartButtonClicked.Subscribe(
        *this, [this](const MusicInfoPtr& song) { ItemStartButtonClicked.Raise(song); });
    return item;
}

void MusicListController::SetDifficulty(BeatmapDifficulty difficulty) {
    difficulty_ = difficulty;
    for (const Ref<MusicListItem>& item : items_)
        item->SetDifficulty(difficulty);
}

void MusicListController::SetGameModeType(GameModeType gameModeType) {
    gameModeType_ = gameModeType;
    for (const Ref<MusicListItem>& item : items_)
        item->SetGameModeType(gameModeType);
}

int MusicListController::IndexOfMusicInfo(const MusicInfo& info) const {
    // If equal songs occur twice, the first index wins.
    for (int index = 0; SongAt(index); ++index)
        if (SongAt(index)->Equals(info))
            return index;
    return -1;
}

void MusicListController::SelectMusicInfo(const MusicInfo& info, bool animate) {
    // A song that is not in the collection leaves the carousel where it is.
    if (const int index = IndexOfMusicInfo(info); index >= 0)
        gallerySelectionManager->ShowItem(index, animate);
}

void MusicListController::OnStartButtonPressed() {
    // Raises the same event as the button of an item, so listeners need not tell the two apart.
    if (const MusicInfoPtr song = CurrentConfirmedMusicInfo())
        ItemStartButtonClicked.Raise(song);
}

Task<void> MusicListController::FlashAllItems() {
    std::vector<Task<void>> flashes;
    // Items that are disabled or inactive in the scene are left out, and the returned task does
    // not wait for them.
    for (const Ref<MusicListItem>& item : items_)
        if (item->IsEnabled() && item->object().IsActiveInScene())
            flashes.push_back(item->Flash());
    return All(std::move(flashes));
}

} // namespace Rhythm
