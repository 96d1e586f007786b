#include "engine/input/Keys.h"

#include <map>
#include <stdexcept>
#include <string>

static std::map<std::string, Key, std::less<>> MakeNames() {
    std::map<std::string, Key, std::less<>> names {
        {"up", Key::Up},
        {"down", Key::Down},
        {"left", Key::Left},
        {"right", Key::Right},
        {"return", Key::Return},
        {"escape", Key::Escape},
        {"space", Key::Space},
        {"tab", Key::Tab},
        {"backspace", Key::Backspace},
        {"delete", Key::Delete},
        {"home", Key::Home},
        {"end", Key::End},
        {"page up", Key::PageUp},
        {"page down", Key::PageDown},
        {"-", Key::Minus},
        {"=", Key::Equals},
        {",", Key::Comma},
        {".", Key::Period},
        {"/", Key::Slash},
        {"`", Key::BackQuote},
        {"left shift", Key::LeftShift},
        {"right shift", Key::RightShift},
        {"left ctrl", Key::LeftControl},
        {"right ctrl", Key::RightControl},
        {"left alt", Key::LeftAlt},
        {"right alt", Key::RightAlt},
        {"joystick button 0", Key::JoystickButton0},
    };
    for (int i = 0; i < 26; ++i)
        names[std::string(1, char('a' + i))] = Key(int(Key::A) + i);
    for (int i = 0; i < 10; ++i)
        names[std::to_string(i)] = Key(int(Key::Digit0) + i);
    for (int i = 0; i < 12; ++i)
        names["f" + std::to_string(i + 1)] = Key(int(Key::F1) + i);
    return names;
}

Key KeyNamed(std::string_view name) {
    static const auto names = MakeNames();
    const auto found = names.find(name);
    if (found == names.end())
        throw std::invalid_argument("No key is called " + std::string(name));
    return found->second;
}
