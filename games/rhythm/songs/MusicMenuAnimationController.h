#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "games/rhythm/songs/MusicListController.h"
#include "games/rhythm/ui/AnimationController.h"

#include <vector>

namespace Rhythm {

// The music menu's elements fly in and out one after the other, and flash when the difficulty changes.
class MusicMenuAnimationController : public AnimationController {
public:
    // Set by the scene
    Ref<SceneObject> backButton, pageTitle, musicList, difficultySelector;
    Ref<SceneObject> musicTitle, musicSubtitle, musicDescription, musicScoreSection, musicListScrollbar;
    Ref<GroupOpacity> paginationLeftArrow, paginationRightArrow;
    Ref<SceneObject> musicTitleMask, musicSubtitleMask, musicDescriptionMask, musicScoreSectionMask;
    Ref<GroupOpacity> flashBackground;
    Ref<MusicListController> musicListController;

    // Both take their time even if the elements jump.
    Task<void> PlayEnterAnimation(bool instantly);
    Task<void> PlayExitAnimation(bool instantly);

    Task<void> PlayRefreshMusicListAnimation();
    Task<void> FlashBackground();

protected:
    std::vector<Ref<SceneObject>> GetObjectsForInitPositionRegistration() const override;

private:
    void MoveElements(AnimationDirection direction, bool instantly);
};

} // namespace Rhythm
