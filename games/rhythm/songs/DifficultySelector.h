#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/ui/BusyFlag.h"

#include <memory>
#include <string>
#include <vector>

namespace Rhythm {

// One button that goes through the difficulties, and a row of stars for the level of the song.
class DifficultySelector : public Component {
public:
    static constexpr float showHideAnimationDuration = 0.3f;
    static constexpr const char* easyDiffKey = "melodrix_diff_easy";
    static constexpr const char* hardDiffKey = "melodrix_diff_hard";

    // Set by the scene
    Ref<GroupOpacity> rootCanvasGroup;
    Ref<Label> difficultyText;
    Ref<Button> button;
    Ref<SceneObject> buttonIcon;
    float spinDegrees = 360; // of the icon, at each press
    Ref<GroupOpacity> buttonFlashCover;
    Ref<AudioSource> sfxAudioSource;
    std::shared_ptr<AudioClip> clickSound;
    std::vector<Ref<Graphic>> stars;
    Ref<SceneObject> contentMask;

    Event<BeatmapDifficulty> DifficultyChanged; // only by the button

    BeatmapDifficulty GetDifficulty() const { return selectedDifficulty_; }
    void SetDifficulty(BeatmapDifficulty difficulty);
    void SetDifficultyLevel(int aDifficultyLevel);

    // Each cuts the other short.
    Task<void> HideIfNeeded(bool animate);
    Task<void> ShowIfNeeded(bool animate);

    static std::string GetButtonString(BeatmapDifficulty difficulty);

protected:
    void OnCreated() override;

private:
    void HandleClick();
    void AdvanceToNextDifficulty();
    void RefreshAll();
    void LightenStars(int level);
    void SpinIcon();
    void FlashButton();
    void SlideContent();

    BeatmapDifficulty selectedDifficulty_ = BeatmapDifficulty::Easy;
    int difficultyLevel_ = 0;
    BusyFlag hiding_;
    BusyFlag showing_;
};

} // namespace Rhythm
