#pragma once

#include "engine/async/Event.h"
#include "games/drills/whackamole/MoleLevel.h"

class ARGameCore;
class DynamicHeartsHealthBarController;
class ScoreController;
class TimeController;

namespace WhackAMole {

class MoleMods;

// A row of holes, out of which moles come at random. The score leads to levels with more, quicker and nastier
// ones. Two players have a board each, with the same score and hearts.
class MoleBoard : public Component {
public:
    Event<> onMoleKilled;

    // Set by the scene
    Ref<ARGameCore> gameCore;
    Ref<ScoreController> scoreController;                         // may be missing
    Ref<DynamicHeartsHealthBarController> dynamicHeartsHealthBar; // may be missing
    Template<SceneObject> hole;
    std::vector<glm::vec3> holePlaces; // on the board
    std::vector<MoleLevel> levels;     // one at least

    // For a player who looks smaller than that, holes move in, so that nobody has longer ways. 0 is for
    // never.
    float smallestSize = 0;
    int playerIndex = 0;

    // Seconds until a hole is filled for the first time, and again
    float spawnInterval = 2;
    float spawnIntervalFractionalDelta = 1;
    float respawnIntervalFractionalDelta = 0.5f;
    float respawnIntervalMin = 0.5f;

    // The main board fills the hearts, and ends the game when they are gone. What it needs for that may be
    // missing.
    bool isMainMoleBoard = true;
    Ref<SceneObject> gameOver;
    Ref<SceneObject> bgm;
    Ref<TimeController> clock;
    Ref<MoleMods> mods;

    int currentLevelIdx() const { return currentLevelIdx_; }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    struct Slot {
        Ref<SceneObject> hole;
        Ref<MoleCharacter> mole;
        bool spawning = true; // it waits for a mole
        float spawnTimeout = 1;
    };

    void SetupHearts();
    void StartGame();
    void ClearBoard();
    void HandleHealth(int health);
    Task<void> LoseGame();
    bool IsPlaying() const;

    MoleLevel& level() { return levels.at(std::size_t(currentLevelIdx_)); }
    void MoveHolesIntoReach();
    void AdvanceLevel();
    void UpdateSlot(int index, int molesUp);
    void NewMole(int index);
    const Template<MoleCharacter>* RandomMole();

    std::vector<Slot> slots_;
    int currentLevelIdx_ = 0;
    bool hasHearts_ = false;
};

} // namespace WhackAMole
