/*
 * Joins the state of one cover with the scene parts that display it. The owner supplies song,
 * difficulty and mode through the setters and listens for the start event.
 */
#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIImage.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/carousel/GalleryItemView.h"
#include "games/rhythm/ui/EventCaptureButton.h"

#include <string>

namespace Rhythm {

// The cover of one song on the carousel.
class MusicListItem : public Component {
public:
    static constexpr float clickDurationUpperBound = 0.5f; // a longer press is no wish to start

    // Set by the template
    Ref<SceneObject> shapeRoot;
    Ref<GroupOpacity> flashCover;
    Ref<UIImage> image;
    Ref<Graphic> darkCover;
    // Its progressLinear is the distance that drives darkCover and normalOverlay.
    Ref<GalleryItemView> galleryItemView;
    Ref<GroupOpacity> normalOverlay; // of the song in the middle
    Ref<SceneObject> notAvailableOverlay;
    Ref<Label> notAvailableText;
    Ref<EventCaptureButton> startButton;

    // Raised for presses shorter than clickDurationUpperBound, with the song last set.
    Event<MusicInfoPtr> StartButtonClicked;

    void SetMusicInfo(MusicInfoPtr aInfo);
    void SetDifficulty(BeatmapDifficulty aDifficulty);
    void SetGameModeType(GameModeType aGameModeType);
    void Refresh();
    Task<void> Flash();

    // Throws std::out_of_range for a value that has no name.
    static std::string GetDifficultyString(BeatmapDifficulty difficulty);

protected:
    void OnCreated() override;

private:
    // Null until SetMusicInfo is called; until then Refresh shows the item as not available.
    MusicInfoPtr info_;
    BeatmapDifficulty difficulty_ = BeatmapDifficulty::Easy;
    GameModeType gameModeType_ = GameModeType::Slash;
};

} // namespace Rhythm
