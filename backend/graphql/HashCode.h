#pragma once // not used by the application yet

#include "backend/graphql/InputField.h"
#include "engine/storage/JsonRecord.h"

// Of a result, a part of one, or an input object: equal ones have the same. What is missing adds nothing,
// and the order of a list does not matter.
template <class Record> std::uint32_t HashCode(const Record& record);

template <class Field> std::uint32_t HashOfField(const Field& field) {
    if constexpr (IsInputField<Field>) {
        return HashOfField(field.value());
    } else if constexpr (IsOptional<Field>) {
        return field ? HashOfField(*field) : 0;
    } else if constexpr (IsVector<Field>) {
        std::uint32_t code = 0;
        for (const auto& element : field)
            code ^= HashOfField(element);
        return code;
    } else if constexpr (IsJsonRecord<Field>) {
        return 397 * HashCode(field);
    } else {
        return 397 * static_cast<std::uint32_t>(std::hash<Field>()(field));
    }
}

template <class Record> std::uint32_t HashCode(const Record& record) {
    std::uint32_t code = 5;
    ForEachField(record, [&](std::string_view, const auto& field) { code ^= HashOfField(field); });
    return code;
}
