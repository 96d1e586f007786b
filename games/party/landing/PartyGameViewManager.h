#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "engine/ui/interaction/InputDispatcher.h"
#include "foundation/ui/ViewManager.h"

#include <functional>
#include <memory>

class ActivityBase;
class AudioSource;
class SurveyManager;

namespace Bomblin::Landing {

class MetaGameListView;
class PartyMetaGameTile;

// The screens of the party's scene, from its landing view to the start of a metagame, whose own manager then
// takes over. Its `templates` are those of the landing view, the onboarding, the instructions and the list.
class PartyGameViewManager : public ViewManager {
public:
    // What PlayerPrefsStore::shouldShowJambooPartyBetaSurvey holds.
    enum BetaSurveyState { NotDue, Due, Completed, Skipped };

    // Set by the scene
    Ref<AudioSource> audioSource; // the music
    std::shared_ptr<ActivityBase> game;
    Ref<InputDispatcher> eventSystem;
    Template<SurveyManager> betaSurveyTemplate;
    Template<SurveyManager> betaEmailSurveyTemplate;

    Task<void> OpenPartyLandingView();
    Task<void> ShowOnboardingAlertDialogueIfNeeded();
    Task<void> LoadHomeUIScene();
    Task<void> OpenInstructionVideoView();
    Task<void> OpenMetaGameListView();
    Task<void> OpenMetaGamePopupView(Ref<PartyMetaGameTile> tile, Ref<MetaGameListView> list);
    void TransitionToMetaGameViewManager(
        const Ref<PartyMetaGameTile>& tile, const Ref<MetaGameListView>& list);
    void TransitionToPlaceholderTileSurvey(const Ref<MetaGameListView>& list);
    void PresentBetaSurvey();
    static void EnableMetagameListView(MetaGameListView& list);

protected:
    void OnStart() override { Forget(OpenPartyLandingView()); }

private:
    void StartSurvey(
        const Template<SurveyManager>& survey, const std::function<void(bool isCompleted)>& whenOver);

    bool isLeaving_ = false;
};

} // namespace Bomblin::Landing
