#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/session/Session.h"
#include "foundation/settings/JumpGameRecords.h"
#include "foundation/ui/KeyboardController.h"
#include "games/jump/bunnyhop/character/BunnyHopControlType.h"
#include "games/jump/bunnyhop/levels/JumpLevelConfig.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace BunnyHop {

class JumpLevelTileViewModel;

enum class JumpLevelSelectionSubPage { ListView, LevelDetails };

// Knows the best record of every level, from this device and from the backend, and opens a level when the one
// before it has been finished.
class JumpLevelSelectionViewModel : public Component {
public:
    using Record = std::optional<JumpLevelRecord>;
    using Tiles = std::vector<Ref<JumpLevelTileViewModel>>;

    // Set by the template
    ReactiveProperty<GameId> gameId {GameId::ZedudeJump};
    ReactiveProperty<bool> showDebugButtons {false};
    ReactiveProperty<BunnyHopControlType> bunnyHopControlType {BunnyHopControlType::Belly};
    Ref<SceneObject> levelMapContainer; // each child is a map with tiles
    Ref<KeyboardController> listViewKeyboardController;
    Ref<KeyboardController> levelDetailsViewKeyboardController;

    ReactiveProperty<std::vector<std::string>> levelMaps; // their names
    ReactiveProperty<std::map<std::string, Tiles>> levels;
    ReactiveProperty<bool> fetchingData {false};
    ReactiveProperty<bool> forceUnlockAllLevels {false}; // switched off, it locks even the first
    ReactiveProperty<JumpLevelSelectionSubPage> currentPage {JumpLevelSelectionSubPage::ListView};
    ReactiveProperty<std::string> selectedLevelMap;
    ReactiveProperty<LevelRef> selectedLevel;
    std::map<LevelRef, ReactiveProperty<Record>> levelRecords;

    AsyncMessageBroker<> backToHomeScene;
    AsyncMessageBroker<> onTapBackButton;
    AsyncMessageBroker<> onTapLevelPlayButton;
    AsyncMessageBroker<> onTapTitleDebugButton;
    AsyncMessageBroker<LevelRef> onStartLevel;
    AsyncMessageBroker<std::shared_ptr<Session>> onFinishLevel; // a run of the selected level has ended

    Tiles allLevelTileViewModels() const;
    LevelRef nextLevel() const; // after the selected one; none after the last
    Record RecordOf(const LevelRef& level) const;

    // The new record if it is better, else none. Only a finished run can be.
    static Record CompareRecords(const Record& currentRecord, const JumpLevelRecord& newRecord);

    // Opens the next tile if this one was finished.
    void RefreshTileUnlockState(const JumpLevelTileViewModel& tile, JumpLevelTileViewModel& nextTile) const;
    void ToggleKeyboardControllerForSubPage(JumpLevelSelectionSubPage page);
    void OnTapToggleLevelButton(); // shows the next map
    void FetchJumpLevelDetails();

protected:
    void OnStart() override;

private:
    void SetUpTiles(const Tiles& tiles);
    void SetUpTile(JumpLevelTileViewModel& tile);
    Task<void> FetchBestRecord(LevelRef level);
    void SetupBindings();
    void SelectLevel(const JumpLevelTileViewModel& tile);
    void GoBack();
    void ShowPage(JumpLevelSelectionSubPage page);
    void TakeIfBetter(const LevelRef& level, const JumpLevelRecord& record);
};

} // namespace BunnyHop
