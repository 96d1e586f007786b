#pragma once

#include "engine/camera/CameraDevice.h"
#include "engine/camera/CameraMode.h"
#include "engine/camera/DriverCalls.h"

#include <optional>
#include <stdexcept>
#include <vector>

// Why a camera gives no pictures.
class CameraFailure : public std::runtime_error {
public:
    CameraFailure(CameraState state, const std::string& text) : std::runtime_error(text), state(state) {}

    CameraState state;
};

// What tells one camera from the others, also after it was plugged in again.
struct CameraIdentity {
    std::string name;
    std::string socket;
    int number = 0; // among those that have both in common, as the two lenses of one device

    bool operator==(const CameraIdentity&) const = default;
};

// An open camera of the system (Video4Linux). Its driver fills a few buffers in turn. Whatever fails throws
// a CameraFailure.
class CameraDriver : public std::enable_shared_from_this<CameraDriver> {
public:
    CameraDriver(std::shared_ptr<const DriverCalls> calls, const std::filesystem::path& device);
    ~CameraDriver();
    CameraDriver(const CameraDriver&) = delete;
    CameraDriver& operator=(const CameraDriver&) = delete;

    // None if it takes no usable pictures: an infrared camera, a sensor that needs software of its own, or
    // the second device that many cameras have for their settings.
    std::optional<CameraIdentity> Identify() const;
    CameraFacing ReadFacing() const;

    void Start();
    const CameraMode& mode() const { return mode_; }

    struct Buffer {
        std::span<const std::uint8_t> bytes;
        CameraPicture::Clock::time_point time;
        std::shared_ptr<const void> owner; // gives it back to the driver
    };
    // The next picture, if it comes in time.
    std::optional<Buffer> Take(int wakeUp, int milliseconds);

    // How an uncompressed picture lies in its buffer.
    YuvPicture Describe(std::span<const std::uint8_t> bytes) const;

    void Stop();

private:
    void Call(unsigned long request, void* argument, const char* purpose) const;
    std::vector<CameraMode> ListModes() const;
    std::vector<glm::ivec2> ListSizes(std::uint32_t pixelFormat) const;
    float FindPictureRate(std::uint32_t pixelFormat, glm::ivec2 size) const;
    void SetMode();
    void KeepPictureRate();
    void MakeBuffers();
    void GiveToDriver(std::uint32_t index) const;

    struct Memory {
        void* start;
        std::size_t length;
    };

    std::shared_ptr<const DriverCalls> calls_;
    int descriptor_;
    CameraMode mode_;
    int rowBytes_ = 0;
    std::uint32_t leastBytes_ = 1; // of a whole picture
    YuvRange range_ = YuvRange::Limited;
    YuvMatrix matrix_ = YuvMatrix::Bt601;
    std::vector<Memory> memories_;
    std::int32_t exposurePriority_ = 0; // as it was
};
