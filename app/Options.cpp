/*
 * Turns the words of the command line into Options, or throws an error that names the option or
 * word at fault. The words are read once from left to right, and an option that needs a value
 * takes the following word with it. Numbers and server addresses are checked on the way, while
 * other values are kept as they are.
 */
#include "app/Options.h"

#include "engine/net/HttpAddress.h"

#include <cmath>
#include <stdexcept>
#include <string_view>

static float ReadSeconds(const std::string& word) {
    std::size_t length = 0;
    // Negative from the start, so that an empty word, whose length of 0 would match, is refused as
    // well.
    float seconds = -1;
    try {
        seconds = std::stof(word, &length);
    } catch (const std::exception&) {
    }
    // The whole word must have been read: "12abc" gives 12 with a length of 2 and is refused, as
    // are "inf" and "-1".
    if (length != word.size() || !std::isfinite(seconds) || seconds < 0)
        throw std::runtime_error("--seconds needs a number, not \"" + word + "\"");
    return seconds;
}

// Of a server, to which others add their paths.
static std::string ReadAddress(std::string_view option, const std::string& word) {
    if (!IsWebAddress(word) || !ResolveAddress(word, "/"))
        throw std::runtime_error(
            std::string(option) + " needs an address like http://192.168.1.20:1337, not \"" + word + "\"");
    // Cuts off all slashes at the end, so that ":1337//" becomes ":1337" and an added path brings
    // the only one.
    return word.substr(0, word.find_last_not_of('/') + 1);
}

Options Options::Read(int count, char** words) {
    Options options;
    // Starts at 1, because the first word is the program's own name.
    for (int i = 1; i < count; ++i) {
        const std::string_view name = words[i];
        if (name == "--offscreen") {
            options.isOffscreen = true;
            continue;
        }
        // Moves i on, so the loop does not take the value for an option. The next word is taken
        // whatever it looks like, even if it begins with dashes.
        const auto value = [&]() -> std::string {
            if (i + 1 == count)
                throw std::runtime_error(std::string(name) + " needs a value");
            return words[++i];
        };
        if (name == "--scene")
            options.scene = value();
        else if (name == "--demos")
            options.listsDemos = true;
        else if (name == "--camera")
            options.camera = value();
        else if (name == "--backend")
            options.backend = ReadAddress(name, value());
        else if (name == "--staging")
            options.stagingBackend = ReadAddress(name, value());
        else if (name == "--rooms")
            options.rooms = ReadAddress(name, value());
        else if (name == "--host-rooms")
            options.hostsRooms = true;
        else if (name == "--link")
            options.link = value();
        else if (name == "--set")
            options.buildSettings.push_back(value());
        else if (name == "--data")
            options.dataFolder = value();
        else if (name == "--seconds")
            options.seconds = ReadSeconds(value());
        else if (name == "--screenshot")
            options.screenshot = value();
        else
            throw std::runtime_error("There is no option " + std::string(name) + "; ./run --help lists them");
    }
    // Asked after the loop, so that the order of the two options does not matter.
    if (options.hostsRooms && !options.rooms.empty())
        throw std::runtime_error("--host-rooms and --rooms exclude each other");
    return options;
}
