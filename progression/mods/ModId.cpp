/*
 * Looks up the name of a mod id in a table that is built at compile time, one entry per number.
 */
#include "progression/mods/ModId.h"

#include "engine/core/Names.h"

// The numbers are too large for the general NameOf.
std::string_view NameOf(ModId id) {
    // Covers 0 to 499, and the highest id is 404. Ids from 500 on would get an empty name until
    // this is raised. A negative id turns into a huge std::size_t and fails the same check.
    constexpr std::size_t numberCount = 500;
    static constexpr auto names = []<std::size_t... number>(std::index_sequence<number...>) {
        return std::array<std::string_view, numberCount> {ValueName<ModId(number)>()...};
    }(std::make_index_sequence<numberCount>());
    return std::size_t(id) < numberCount ? names[std::size_t(id)] : std::string_view();
}
