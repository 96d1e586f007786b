#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Template.h"
#include "foundation/catalogue/ActivityBase.h"
#include "games/party/landing/BaseMetaGameViewManager.h"

#include <memory>

namespace Bomblin::Landing {

class PartyMiniGameSelectionView;

// Free play: any minigame from a grid, and back to the grid. Nothing is counted.
class MiniGameCollectionViewManager : public BaseMetaGameViewManager {
public:
    static Template<BaseMetaGameViewManager> StandardTemplate();

protected:
    void OnStart() override { Forget(OpenMiniGameSelectionView()); }

private:
    Task<void> OpenMiniGameSelectionView();
    Task<void> OpenMiniGameScene(std::shared_ptr<ActivityBase> miniGame);
};

} // namespace Bomblin::Landing
