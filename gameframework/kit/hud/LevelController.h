#pragma once

#include "engine/render/Color.h"
#include "engine/scene/Template.h"

#include <vector>

class AudioClip;
class Levelbar;

// Keeps the level of a game, from 0 up, and shows it, from 1 up.
class LevelController : public Component {
public:
    int level = 0;
    float progress = 0; // of this level, from 0 to 1

    int maxLevel = 0;
    void SetMaxLevel(int newMaxLevel) { maxLevel = newMaxLevel; }
    bool IsMaxLevel() const { return level >= maxLevel; }
    int GetLevel() const { return level; }

    void SetLevel(int newLevel, bool positiveAnimation, bool negativeAnimation);
    void SetLevelProgress(float levelProgress);

    // These are heard.
    void UpdateLevel(int levelDelta);
    void UpdateLevelProgress(float levelProgressDelta); // a full level leads to the next
    void SetLevelUpSound(std::shared_ptr<AudioClip> clip) { levelUpSoundClip = std::move(clip); }
    void SetLevelDownSound(std::shared_ptr<AudioClip> clip) { levelDownSoundClip = std::move(clip); }

    // Set by the scene
    Template<Levelbar> levelboardTemplate; // may be missing
    std::vector<Color> fillColors;         // of the levels
    std::shared_ptr<AudioClip> levelUpSoundClip;
    std::shared_ptr<AudioClip> levelDownSoundClip;

    Ref<Levelbar> levelboard; // made at the start

protected:
    void OnStart() override;

private:
    Color FillColor() const;
};
