#pragma once

#include "engine/async/Task.h"
#include "engine/camera/CameraDevice.h"
#include "engine/camera/CameraDriver.h"
#include "engine/camera/CameraThread.h"

// A camera that is plugged in. Its thread hands on the driver's own buffers; compressed pictures it unpacks
// first. When something goes wrong it tries again every second, until the camera is back. Nobody waits for a
// driver that hangs.
class DriverCamera final : public CameraDevice {
public:
    DriverCamera(std::shared_ptr<const DriverCalls> calls, CameraIdentity identity, CameraFacing facing);
    ~DriverCamera() override;

    // All that are there now.
    static std::vector<std::shared_ptr<DriverCamera>> List(const std::shared_ptr<const DriverCalls>& calls);

    const CameraIdentity& identity() const { return identity_; }
    std::string name() const override { return identity_.name; }
    CameraFacing facing() const override { return facing_; }
    void StopIfUnused() override;

    operator const CancellationToken&() const { return run_; }

protected:
    void Open() override;
    void Close() override;

private:
    struct Work;

    Task<void> StopLater(CancellationToken);
    Task<void> ReportHangingDriver();

    std::shared_ptr<const DriverCalls> calls_;
    CameraIdentity identity_;
    CameraFacing facing_;
    std::unique_ptr<CameraThread> thread_;
    std::shared_future<void> lastEnd_; // of the thread before
    Lifetime run_;                     // from a start to a stop
    Lifetime stopping_;
};
