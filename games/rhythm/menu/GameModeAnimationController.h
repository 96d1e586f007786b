#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/ui/AnimationController.h"

#include <vector>

namespace Rhythm {

// Moves the two halves of the game mode page: side by side, out of sight to the right, or one of them over
// the whole screen as the background of its songs.
class GameModeAnimationController : public AnimationController {
public:
    static constexpr float referenceModeMaskWidth = 940;
    static constexpr float referenceModeMaskHeight = 375;
    static constexpr float referenceModeMaskEdgeWidth = 66;
    static constexpr float quickBackButtonAnimationDuration = 0.3f;

    struct Half {
        Ref<SceneObject> cell;
        Ref<SceneObject> mask; // its floor, wider than the screen
        Ref<GroupOpacity> centerInfo;
        Ref<GroupOpacity> backgroundDim;
    };

    // Set by the scene
    Ref<SceneObject> backButton;
    Half slashHalf;
    Half catchHalf;

    Task<void> TransitFromModeSelectionToMusicMenuBackground(GameModeInfoPtr info, bool instantly);
    Task<void> TransitFromMusicMenuBackgroundToModeSelection(bool instantly);
    Task<void> TransitFromModeSelectionToWelcomeStandby(bool instantly);
    Task<void> TransitFromWelcomeStandbyToModeSelection(bool instantly);

    // Side by side, for the present shape of the screen.
    void PlaceHalves();

    const GameModeInfoPtr& curInfo() const { return curInfo_; }
    static float GetModeMaskWidth();
    static float GetModeMaskEdgeWidth();

protected:
    void OnInitialized() override { PlaceHalves(); }
    std::vector<Ref<SceneObject>> GetObjectsForInitPositionRegistration() const override;

private:
    const Half& ChosenHalf() const;
    void BringInCenterInfo(const Half& half, float delay);

    GameModeInfoPtr curInfo_; // the last that became a background
};

} // namespace Rhythm
