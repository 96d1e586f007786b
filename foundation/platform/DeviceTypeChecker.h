#pragma once

enum class DeviceType { Tablet, Phone };
enum class ConnectorType { Lightning, UsbC };

// Tells a phone from everything larger, by its screen.
namespace DeviceTypeChecker {

float DeviceDiagonalSizeInInches(); // infinite if the screen does not tell
bool IsPhoneSized();
DeviceType GetDeviceType(); // takes every long screen for a phone's
ConnectorType GetConnectorType();

} // namespace DeviceTypeChecker
