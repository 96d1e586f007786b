#pragma once

enum class DeviceType { Tablet, Phone };
enum class ConnectorType { Lightning, UsbC };

// Tells a phone from everything larger, by its screen.
namespace DeviceTypeChecker {

float DeviceDiagonalSizeInInches(); // infinite if the screen does not tell
DeviceType GetDeviceType();
ConnectorType GetConnectorType();

} // namespace DeviceTypeChecker
