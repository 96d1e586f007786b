#pragma once

#include <optional>
#include <string>

// What the command line says; app/help.txt explains it.
struct Options {
    std::string scene = "SplashScene";
    std::string camera;
    std::string backend;
    std::string stagingBackend;
    std::string dataFolder;
    std::string link;
    bool isOffscreen = false;
    std::optional<float> seconds;
    std::string screenshot;

    // Throws an error that a person can read.
    static Options Read(int count, char** words);
};
