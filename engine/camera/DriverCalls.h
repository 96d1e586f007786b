#pragma once

#include <cstddef>
#include <filesystem>
#include <vector>

// The system calls that cameras need, so that tests can play the driver. They fail like the originals: with
// -1 (Map with a null pointer) and errno.
class DriverCalls {
public:
    virtual ~DriverCalls() = default;

    virtual std::vector<std::filesystem::path> ListDevices() const; // in the order of their numbers
    virtual int Open(const std::filesystem::path& device) const;
    virtual int Control(int descriptor, unsigned long request, void* argument) const;
    virtual void* Map(int descriptor, std::size_t length, std::size_t offset) const;
    virtual void Unmap(void* memory, std::size_t length) const;
    virtual void Close(int descriptor) const;

    // Until there is a picture, somebody writes to the other descriptor, or the time is up.
    virtual void Wait(int descriptor, int wakeUp, int milliseconds) const;
};
