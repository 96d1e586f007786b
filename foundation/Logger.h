#pragma once

#include <string_view>

// Diagnostic lines of the whole application. A line goes to the console and to the log service if this
// user, this device or a share of all installations is watched; a developer's build only prints it. On the
// desktop, errors always reach the console. From any thread.
namespace Logger {

void Log(std::string_view message);
void LogError(std::string_view message);

// From now on the remote configuration decides who is watched.
void Initialize();

void HandleRemoteConfigUpdate(); // decides again, and says so
bool DetermineShouldLogToBugfender();

} // namespace Logger
