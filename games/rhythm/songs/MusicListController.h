#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/MusicCollection.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/carousel/GallerySelectionManager.h"
#include "games/rhythm/songs/MusicListItem.h"

#include <vector>

namespace Rhythm {

// Puts the songs of a collection on a carousel, and speaks of songs where that speaks of indexes.
class MusicListController : public Component {
public:
    // Set by the scene
    Ref<GallerySelectionManager> gallerySelectionManager;
    Template<MusicListItem> musicListItemTemplate;
    MusicCollectionPtr musicCollection;

    // With isFirstChange: nobody has moved the carousel for it.
    Event<MusicInfoPtr, bool> QuickMusicChanged;     // nearest to the middle
    Event<MusicInfoPtr, bool> ConfirmedMusicChanged; // come to rest there
    Event<MusicInfoPtr> InitMusicSet;
    Event<MusicInfoPtr> ItemStartButtonClicked;

    void SetMusicCollection(MusicCollectionPtr aMusicCollection);
    void RecreateAllItems();
    void SetDifficulty(BeatmapDifficulty difficulty);
    void SetGameModeType(GameModeType gameModeType);

    // These may be none.
    MusicInfoPtr CurrentQuickMusicInfo() const { return SongAt(gallerySelectionManager->currentQuickIndex); }
    MusicInfoPtr CurrentConfirmedMusicInfo() const {
        return SongAt(gallerySelectionManager->currentConfirmedIndex);
    }
    int IndexOfMusicInfo(const MusicInfo& info) const; // or -1

    void SelectMusicInfo(const MusicInfo& info, bool animate);
    void GoToNext() { gallerySelectionManager->GoToNext(); }
    void GoToPrev() { gallerySelectionManager->GoToPrev(); }
    void OnStartButtonPressed(); // for a button that starts the song on which the carousel rests
    Task<void> FlashAllItems();

protected:
    void OnCreated() override;

private:
    MusicInfoPtr SongAt(int index) const;
    MusicListItem& CreateItem(MusicInfoPtr info);

    std::vector<Ref<MusicListItem>> items_;
    BeatmapDifficulty difficulty_ = BeatmapDifficulty::Easy;
    GameModeType gameModeType_ = GameModeType::Slash;
};

} // namespace Rhythm
