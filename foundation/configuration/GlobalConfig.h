#pragma once

#include <string>

// Where the backend is: the one that players use, and another for trials, which the staff's console can go
// over to. The program sets both when it starts.
struct GlobalConfig {
    std::string parseGraphQLEndpoint = "http://127.0.0.1:1337/graphql";
    std::string parseEndpoint = "http://127.0.0.1:1337/parse"; // for files
    std::string parseApplicationId = "rurodi";
    double secondsToAnswer = 30; // then an operation fails; uploads take as long as they move on

    // Each backend has its own stored user. The one on this machine goes without a name, for its port
    // changes.
    std::string name;
    bool isOwn = false; // then requests wait for it to start, and to start again

    static GlobalConfig& production();
    static GlobalConfig& staging();
    static GlobalConfig& instance() { return production(); } // in force unless somebody asks for the other
};
