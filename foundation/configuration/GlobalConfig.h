#pragma once

#include <string>

// Where the backend is: the one that players use, and another for trials, which the staff's console can go
// over to. Both come from the assets; the program then sets what its options say.
struct GlobalConfig {
    std::string parseEndpoint; // for files
    std::string parseGraphQLEndpoint;
    std::string mixpanelToken; // names the project to the service for analytics
    std::string parseApplicationId = "rurodi";
    double secondsToAnswer = 30; // then an operation fails; uploads take as long as they move on

    // Under which the user is stored, for both backends that of production. The one on this machine goes
    // without a name, for its port changes.
    std::string name;
    bool isOwn = false; // then requests wait for it to start, and to start again

    // The file of that name among the assets, read once. Throws if there is none.
    static GlobalConfig& LoadConfig(const std::string& name);

    static GlobalConfig& production() { return LoadConfig("ProductionGlobalConfig"); }
    static GlobalConfig& staging() { return LoadConfig("StagingGlobalConfig"); }
    static GlobalConfig& instance() { return production(); } // in force unless somebody asks for the other
};
