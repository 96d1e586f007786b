#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

// What the machine is. Texts are empty where the system does not tell.
struct Machine {
    std::string model;     // "LENOVO ThinkPad X1"
    std::string processor; // "AMD Ryzen 7 5800X 8-Core Processor"
    std::string system;    // "Debian GNU/Linux 12 (bookworm)"
    int processorCount = 0;
    std::int64_t memoryMegabytes = 0;
};

// Below a root folder: "/", or one made by a test.
Machine ReadMachine(const std::filesystem::path& root);

// Of this program, in megabytes.
struct MemoryUse {
    float allocated = 0; // by the program's own code
    float resident = 0;  // all that is in memory now, libraries and pictures included
};

MemoryUse ReadMemoryUse();
