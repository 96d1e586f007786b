#pragma once

#include <stdexcept>
#include <string>

// A value that has to be there is not.
class MissingValueError : public std::invalid_argument {
public:
    explicit MissingValueError(const std::string& name = {})
        : invalid_argument("Value cannot be null." + (name.empty() ? name : " (" + name + ")")) {}
};

// An object of a type that cannot be at its place.
class NotSupportedError : public std::logic_error {
public:
    NotSupportedError() : logic_error("Specified method is not supported.") {}
};
