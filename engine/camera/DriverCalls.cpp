#include "engine/camera/DriverCalls.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cerrno>
#include <charconv>
#include <map>

std::vector<std::filesystem::path> DriverCalls::ListDevices() const {
    std::map<int, std::filesystem::path> byNumber;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator("/dev", error)) {
        const std::string name = entry.path().filename();
        int number = 0;
        if (name.starts_with("video")
            && std::from_chars(name.data() + 5, name.data() + name.size(), number).ec == std::errc())
            byNumber[number] = entry.path();
    }
    std::vector<std::filesystem::path> devices;
    for (auto& [number, path] : byNumber)
        devices.push_back(std::move(path));
    return devices;
}

int DriverCalls::Open(const std::filesystem::path& device) const {
    return open(device.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);
}

int DriverCalls::Control(int descriptor, unsigned long request, void* argument) const {
    int result = 0;
    do
        result = ioctl(descriptor, request, argument);
    while (result < 0 && errno == EINTR);
    return result;
}

void* DriverCalls::Map(int descriptor, std::size_t length, std::size_t offset) const {
    void* memory = mmap(nullptr, length, PROT_READ | PROT_WRITE, MAP_SHARED, descriptor, off_t(offset));
    return memory == MAP_FAILED ? nullptr : memory;
}

void DriverCalls::Unmap(void* memory, std::size_t length) const { munmap(memory, length); }
void DriverCalls::Close(int descriptor) const { close(descriptor); }

void DriverCalls::Wait(int descriptor, int wakeUp, int milliseconds) const {
    pollfd descriptors[] = {{descriptor, POLLIN, 0}, {wakeUp, POLLIN, 0}};
    poll(descriptors, 2, milliseconds);
}
