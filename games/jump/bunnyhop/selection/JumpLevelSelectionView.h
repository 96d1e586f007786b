#pragma once

#include "engine/async/Lifetime.h"
#include "engine/motion/EffectSequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "foundation/text/ZULocalizedString.h"
#include "foundation/ui/View.h"
#include "games/jump/bunnyhop/levels/JumpLevelConfig.h"

#include <string>
#include <vector>

namespace BunnyHop {

class BunnyHopControlSelectionView;
class JumpLevelSelectionViewModel;
class JumpMetricsView;
class StarsController;

// The map of the levels, and over it the details of one. Its model is on the same object.
class JumpLevelSelectionView : public View {
public:
    static Template<JumpLevelSelectionView> StandardTemplate(std::vector<JumpLevelSeries> maps);

    // Set by the template
    Ref<JumpLevelSelectionViewModel> viewModel;
    Ref<SceneObject> levelMapContainer;
    Ref<Label> testingLevelButtonText;
    Ref<SceneObject> debugButtons;
    Ref<SceneObject> levelDetailsView; // inactive at first
    Ref<StarsController> bestRecordStarsController;
    Ref<JumpMetricsView> bestRecordMetricView;
    Ref<JumpMetricsView> nextLevelMetricView;
    Ref<SceneObject> rule; // as long as the level was never finished; may be missing
    Ref<ZULocalizedString> levelNameLocalizedString;
    Ref<BunnyHopControlSelectionView> controlSelectionView;
    Ref<EffectSequence> initialTransitionFeedbacks;
    Ref<EffectSequence> showDetailsViewFeedbacks;

    void UpdateLevelDetailsUI(const LevelRef& config);

    bool OnBackPressed() override { return false; }

protected:
    void OnStart() override;

private:
    void ShowMap(const std::string& name);
    void FollowLevel(const LevelRef& level);
    void FocusOn(const LevelRef& level);
    LevelRef FarthestOpenLevel() const;

    Lifetime shownLevel_;
};

} // namespace BunnyHop
