#pragma once

#include <string>

// Where the backend is. The program sets it when it starts.
struct BackendSettings {
    std::string parseGraphQLEndpoint = "http://127.0.0.1:1337/graphql";
    std::string parseEndpoint = "http://127.0.0.1:1337/parse"; // for files
    std::string parseApplicationId = "rurodi";
    double secondsToAnswer = 30; // then an operation fails; uploads take as long as they move on

    static BackendSettings& instance();
};
