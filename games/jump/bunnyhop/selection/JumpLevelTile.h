#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/motion/EffectSequence.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/settings/JumpGameRecords.h"
#include "games/jump/bunnyhop/levels/JumpLevelConfig.h"

#include <optional>

namespace BunnyHop {

class JumpLevelSelctionLine;
class StarsController;

class JumpLevelTileViewModel : public Component {
public:
    ReactiveProperty<LevelRef> config;    // set by the template
    ReactiveProperty<bool> locked {true}; // and its first value
    ReactiveProperty<std::optional<JumpLevelRecord>> record;
    ReactiveProperty<bool> nextTileLocked {false};
    ReactiveProperty<bool> isLastTile {false};

    AsyncMessageBroker<LevelRef> onTapLevelTile;
};

// A level on the map.
class JumpLevelTile : public Component {
public:
    // Set by the template
    Ref<Label> tmpText; // its name
    Ref<StarsController> starsController;
    Ref<SceneObject> unlockedView;
    Ref<SceneObject> lockedView;
    Ref<JumpLevelTileViewModel> viewModel;
    Ref<EffectSequence> tapFeedbacks;
    Ref<JumpLevelSelctionLine> line;

    void OnTapTile(); // locked or not

protected:
    void OnStart() override;

private:
    void UpdateLine();
};

} // namespace BunnyHop
