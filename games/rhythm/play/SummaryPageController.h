#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/widgets/Button.h"
#include "games/rhythm/play/EndGameInfo.h"
#include "games/rhythm/ui/PageController.h"

#include <memory>

namespace Rhythm {

// The result of a song: the numbers count up, and the grade drops in.
class SummaryPageController : public PageController {
public:
    // Set by the scene
    Ref<Label> maxComboValue, scoreValue, hitValue, missValue, highScoreValue, gradeValue;
    Ref<Label> pageTitle, musicTitle, musicSubtitle;
    Ref<UIImage> pageTitleIcon, musicJacket;
    Ref<GroupOpacity> summaryPageCanvasGroup, gradeCanvasGroup;
    // Shown in one mode only. Each may be missing.
    Ref<SceneObject> backgroundSlash, backgroundDimSlash, bgAnimationSlash;
    Ref<SceneObject> backgroundCatch, backgroundDimCatch, bgAnimationCatch;
    Ref<AudioSource> audioSource;
    std::shared_ptr<AudioClip> scoreCountingClip, gradeClip, retryClickClip;
    Ref<Button> retryButton, closeButton;

    Event<> RetryButtonPressed;
    Event<> CloseButtonPressed;

    void Present(const EndGameInfo& info);
    int GetHighScore() const;

protected:
    void OnCreated() override;

private:
    void UpdateSummaryInfo();
    void ShowDecoration(GameModeType mode);
    Task<void> PlaySummaryAnimation();
    Task<void> AnimationGrade();

    EndGameInfo info_;
};

} // namespace Rhythm
