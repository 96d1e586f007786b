#pragma once

#include <stdexcept>

// Something could not be read or written; the message says why, such as a full disk. What was stored
// before is still there.
class StorageError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};
