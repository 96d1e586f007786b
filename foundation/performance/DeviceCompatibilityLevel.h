#pragma once

// How well a device can run the application, the worse the higher.
enum class DeviceCompatibilityLevel { Unknown, Pass, Warn, Block };
