#pragma once

#include "engine/scene/SceneObject.h"

#include <memory>

class ARGameCore;
class AudioClip;
class TimeController;

// What the rules of all drills do alike: they play from the core's Playing to its Ending, with its music and
// sounds, and most of them against a clock.
class DrillRule : public Component {
public:
    Ref<ARGameCore> gameCore; // set by the scene

protected:
    void OnStart() override;

    virtual void StartGame() = 0;
    virtual void EndGame() = 0; // also of a game that never began

    bool IsPlaying() const;
    void FinishPlay();                                   // nothing if the game has ended already
    void StartClock(TimeController& clock, int seconds); // play is finished when they are over

    // A missing clip is silent.
    void PlayMusic(const std::shared_ptr<AudioClip>& music) const;
    void StopMusic() const;
    void PlayEffect(const std::shared_ptr<AudioClip>& effect) const;

    glm::vec2 PictureSize() const; // of the camera's picture, in the world
};
