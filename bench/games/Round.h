#pragma once

#include "engine/camera/VirtualPlayers.h"
#include "gameframework/demo/DemoSkill.h"

#include <filesystem>
#include <string>

// A round that drawn players play by themselves, through the camera and the network, on a clock that waits
// for both: its result does not depend on the machine's speed.
struct Round {
    std::string demo; // the scene
    double posesPerSecond = 30;
    VirtualPlayers::Build players = {}; // else they are as tall, and stand where, the demo likes them best
    DemoSkill skill = {};
    double mostSeconds = 60;
    std::uint64_t seed = 1; // of all that chance decides

    struct Result {
        double points = 0;  // of all players, in the game's own measure
        double seconds = 0; // until the game ended by itself, or all of them
    };
    Result Play(const std::filesystem::path& dataFolder) const;
};
