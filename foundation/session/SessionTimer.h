#pragma once // not used by the application yet

#include "engine/scene/Component.h"

// How long a game has been played: in game time, without the time in the background.
class SessionTimer : public Component {
public:
    float timeElapsed = 0; // in seconds
    bool isRunning = false;

    void StartTimer() { isRunning = true; }
    void StopTimer() { isRunning = false; }
    void Reset() { timeElapsed = 0; }

protected:
    void OnFrame() override;
};
