#include "engine/storage/ShortNumbers.h"

#include <fmt/format.h>

Json WithShortNumbers(Json value) {
    if (value.is_structured())
        for (Json& element : value)
            element = WithShortNumbers(std::move(element));
    if (value.is_number_float())
        if (const auto number = value.get<float>(); double(number) == value.get<double>())
            value = std::stod(fmt::format("{}", number));
    return value;
}
