#pragma once

#include <optional>
#include <string>
#include <vector>

// What the command line says; app/help.txt explains it.
struct Options {
    std::string scene = "SplashScene";
    bool listsDemos = false;
    std::string camera;
    std::string backend;
    std::string stagingBackend;
    std::string rooms;
    bool hostsRooms = false;
    std::string dataFolder;
    std::string link;
    std::vector<std::string> buildSettings; // "isEditor=true"
    bool isOffscreen = false;
    std::optional<float> seconds;
    std::string screenshot;

    // Throws an error that a person can read.
    static Options Read(int count, char** words);
};
