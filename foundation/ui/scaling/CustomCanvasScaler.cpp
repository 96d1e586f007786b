/*
 * Lets the base class compute the scale for the screen's density, then enlarges it by iPadScale on
 * whatever is not a phone.
 */
#include "foundation/ui/scaling/CustomCanvasScaler.h"

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "foundation/platform/DeviceTypeChecker.h"

#include <fmt/format.h>

float CustomCanvasScaler::FindSuitableScale() const {
    return DeviceTypeChecker::GetDeviceType() == DeviceType::Phone ? 1 : iPadScale;
}

void CustomCanvasScaler::HandleConstantPhysicalSize() {
    Log(LogLevel::Line, fmt::format("ScreenDPI = {}", Screen::Current().dpi()));
    Log(LogLevel::Line, "SystemInfo.deviceModel = " + ThisDevice().machine.model);
    // This has to come first, as the lines below multiply what it sets.
    CanvasScaler::HandleConstantPhysicalSize();

    const float scale = FindSuitableScale();
    // The remembered scale only decides about the log line.
    if (std::exchange(previousScale_, scale) != scale)
        Log(LogLevel::Line, "Detected device changed.");
    canvas().SetScaleFactor(canvas().scaleFactor() * scale);
    canvas().referencePixelsPerUnit *= scale;
}
