#pragma once // not used by the application yet

#include "gameframework/ingame/summary/GameSummaryViewSection.h"

class Label;

namespace BunnyHop {

class StarsController;

// Stars, time and fruit of a level.
class ZedudeJumpSummarySectionView : public GameSummaryViewSection {
public:
    // Set by the template
    Ref<SceneObject> winnerSection;
    Ref<StarsController> stars;
    Ref<Label> timeText;
    Ref<Label> fruitText;

    static void AddTo(GameSummaryView& view); // for GameSummaryView::StandardTemplate

    void ShowResult(GameSummaryView& view, const Session& session) override;
    void UpdateTextsBySession(const Session& session);
};

} // namespace BunnyHop
