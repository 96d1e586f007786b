#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"

// Hears the beat of whatever is playing: a moment in which the low sounds are much stronger than they were.
class BeatListener : public Component {
public:
    float threshold = 1.5f;      // against the average of the last second
    float shortestPause = 0.25f; // seconds between two beats

    Event<> beat;

protected:
    void OnFrame() override;

private:
    float average_ = 0;
    double lastBeat_ = -1;
};
