#pragma once

#include "engine/core/World.h"
#include "engine/render/Screen.h"
#include "engine/testing/TestInput.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"

#include <cstdlib>
#include <iterator>

// Somebody who taps on whatever there is, twice and too early, and presses keys without a plan. What he does
// depends on the World's chance alone, so a test can repeat what has gone wrong.
//
//     world.random.Seed(7);
//     for (int i = 0; i < TestTapper::ActionCount(200); ++i)
//         TestTapper::Act(input);
namespace TestTapper {

// On a day with time: ZUMALO_TAPS=100000
inline int ActionCount(int usual) {
    const char* wanted = std::getenv("ZUMALO_TAPS");
    return wanted ? std::atoi(wanted) : usual;
}

template <class List> const auto& AnyOf(const List& list) { return list[Rng().Below(std::size(list))]; }

inline void TapButton(TestInput& input) {
    const auto buttons = World::Current().scenes.root().FindAllInChildren<Button>();
    if (buttons.empty())
        return World::Current().Step(0.1f);
    const glm::vec2 place = AnyOf(buttons)->rectangle().screenCenter();
    for (std::size_t i = 0; i <= Rng().Below(2); ++i)
        input.Tap(place);
}

inline void Act(TestInput& input) {
    static constexpr Key keys[] {
        Key::Return, Key::Return, Key::Escape, Key::Left, Key::Right, Key::Up, Key::Down};
    const float way = Rng().Between(0, 1);
    if (way < 0.2f)
        input.Tap(AnyOf(keys));
    else if (way < 0.3f)
        input.Tap(glm::vec2(Rng().Between(0, 1), Rng().Between(0, 1)) * glm::vec2(Screen::Current().size()));
    else if (way < 0.5f)
        World::Current().Step(Rng().Between(0, 0.5f));
    else
        TapButton(input);
}

} // namespace TestTapper
