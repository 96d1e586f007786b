#pragma once

#include "engine/camera/virtualplayer/Eased.h"
#include "engine/camera/virtualplayer/Skeleton.h"

namespace virtualplayer {

enum class Exercise {
    Shake, // hands, head and hips
    Flap,  // both arms, like wings
    Run,   // on the spot, with high knees
    Count
};

// Movements that repeat by themselves. They are laid over whatever else the player does, and fade in and out.
class Exercises {
public:
    void Set(Exercise exercise, float vigor); // 0 stops it, 1 is all out
    void StopAll();

    void Step(float seconds);
    void AddTo(Stance& stance) const;

private:
    struct Fade {
        float goal = 0;
        Eased<float> vigor;
    };

    float Vigor(Exercise exercise) const { return fades_[std::size_t(exercise)].vigor.value; }
    float Wave(float perSecond, float shift = 0) const; // from -1 to 1
    void AddShake(Stance& stance) const;
    void AddFlap(Stance& stance) const;
    void AddRun(Stance& stance) const;

    std::array<Fade, std::size_t(Exercise::Count)> fades_;
    double time_ = 0;
};

} // namespace virtualplayer
