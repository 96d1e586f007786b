#pragma once

#include "engine/async/Event.h"
#include "engine/motion/EffectSequence.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/settings/JumpGameRecords.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"
#include "games/jump/skipnik/animals/JumpRopeCharacter.h"

#include <array>
#include <map>
#include <string>
#include <vector>

namespace JumpRope {

class FarmWorld;
class JumpRopeCharacter;
class LockedDialog;
class SelectionRing;
class StatsManager;

// -1 where nothing is picked. Throws std::out_of_range for any other number.
int GetDefaultSelectionIndex(FarmState state);

// All animals on a meadow: for the players to pick theirs, or as a gallery with the all-time totals. Left and
// right go from animal to animal.
class Farm : public Component {
public:
    using State = FarmState;

    // Set by the scene
    Ref<StatsManager> statsManager;
    ConfigRef gameConfig;
    State state = State::Gallery;
    Ref<Label> titleLabel;
    Ref<SceneObject> progressBarPanel;
    Ref<SceneObject> statsPanel;
    Ref<Label> progressBarLabel;
    Ref<Graphic> progressBarForeground;
    Ref<Label> totalJumpLabel;
    Ref<Label> totalTimeLabel;
    Ref<Label> unlockedLabel;
    Ref<Button> backButton;
    Ref<Button> actionButton;
    Ref<SceneObject> stepBackHint; // for who picks last; may be missing
    Ref<SceneObject> invalidPrompt;
    Ref<EffectSequence> invalidPromptFeedbacks;
    Ref<FarmWorld> world;
    float showInterval = 3; // seconds, of the locked dialog
    float hideInterval = 3;
    bool useDefaultSelection = true; // the animals that were picked last time
    bool glidesToPlaces = false;     // of its states on the meadow; else it is there at once
    Template<SelectionRing> selectionRingTemplate;

    Event<int, int> onStartGame; // the animals; -1 for no second player
    Event<> onQuit;

    int selectedCharacterIndex(int playerIndex) const {
        return selectedCharacterIndices_.at(std::size_t(playerIndex));
    }

    void PlayTransition(); // the animals that are there hop
    void BackButtonClicked();
    void StartButtonClicked();
    void CharacterTapped(JumpRopeCharacter& animal);
    void SelectCharacter(int playerIndex, int characterIndex);
    void SetState(State newState, glm::vec2 defaultOffset);
    bool IsCharacterUnlocked(const std::string& id) const;
    Ref<JumpRopeCharacter> GetJumpRopeCharacterById(const std::string& id) const;
    void UpdateJumpCount(int jumpCount);
    void UpdateTotalTime(float seconds);
    void SaveOffset() const;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    bool IsPicking() const { return GetDefaultSelectionIndex(state) != -1; }
    int PickingPlayer() const { return state == State::PickAnimal2PSecondPlayer ? 1 : 0; }
    JumpRopeCharacter& Animal(int index) const { return *farmCharacters_.at(std::size_t(index)); }
    int StoredPick(State pickState) const;
    glm::vec2 OffsetOf(int characterIndex) const;
    std::vector<std::string> IdsUnlockedByMods() const;
    void RefreshUI();
    SelectionRing& AddRing(const JumpRopeCharacter& animal);
    void ToggleDebugRing(const JumpRopeCharacter& animal);
    void StepToAnimal(int direction);
    Task<void> ShowLockedDialogs();

    std::vector<Ref<JumpRopeCharacter>> farmCharacters_; // in the order of the configuration
    int collectedCount_ = 0;
    int visitedIndex_ = 0; // by keys, in the gallery
    std::array<int, 2> selectedCharacterIndices_ {-1, -1};
    std::array<Ref<SelectionRing>, 2> selectionRings_;
    std::map<std::string, Ref<SelectionRing>> debugRings_;
    Ref<LockedDialog> activeLockedDialog_;
};

} // namespace JumpRope
