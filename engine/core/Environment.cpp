#include "engine/core/Environment.h"

#include <unistd.h>

#include <cstdlib>
#include <vector>

static std::vector<char*> given; // until the first change, whatever there is

void SetOwnVariable(const char* name, const char* value) {
    if (given.empty()) {
        for (char** variable = environ; *variable; ++variable)
            given.push_back(*variable);
        given.push_back(nullptr);
    }
    setenv(name, value, true);
}

char* const* EnvironmentForOthers() { return given.empty() ? environ : given.data(); }
