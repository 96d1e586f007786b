#pragma once

#include "engine/storage/JsonRecord.h"

// A field of an input object, which knows whether it was ever set: only such fields are sent. One that
// is set to nothing is sent as null.
template <class T> class InputField {
public:
    InputField() = default;

    template <class Value>
        requires std::convertible_to<Value, T>
    InputField(Value&& value) : value_(std::forward<Value>(value)), isSet_(true) {}

    const T& value() const { return value_; }
    bool isSet() const { return isSet_; }

    bool operator==(const InputField& other) const { return value_ == other.value_; }

private:
    T value_ {};
    bool isSet_ = false;
};

template <class T> constexpr bool IsInputField = false;
template <class T> constexpr bool IsInputField<InputField<T>> = true;

template <class T> void WriteField(Json& object, std::string_view name, const InputField<T>& field) {
    if (field.isSet())
        object.emplace(name, ToJson(field.value()));
}
