#pragma once // not used by the application yet

#include <ranges>
#include <vector>

// Other ways through a list. Each looks into the list while it is gone through, so the list must stay.
namespace IEnumerableExtension {

// Of pointers, references to the scene and optionals.
template <class T> auto WhereNotNull(const std::vector<T>& source) {
    return source | std::views::filter([](const T& element) { return bool(element); });
}

// for (const auto& [index, tile] : WithIndex(tiles))
template <class T> auto WithIndex(const std::vector<T>& source) {
    return std::views::iota(0, int(source.size()))
        | std::views::transform([&source](int i) { return std::pair(i, source[i]); });
}

// What `resultSelector(previous, element)` makes of each two neighbours.
template <class T> auto Pairwise(const std::vector<T>& source, auto resultSelector) {
    return std::views::iota(1, std::max(1, int(source.size())))
        | std::views::transform([=, &source](int i) { return resultSelector(source[i - 1], source[i]); });
}

} // namespace IEnumerableExtension
