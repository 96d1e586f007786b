#pragma once

// Sets a variable for this program's libraries alone. Another thread may be reading the environment: at any
// time a variable may be changed, but only the main thread adds one, at the start.
void SetOwnVariable(const char* name, const char* value);

// For programs that this one starts: what it was given itself.
char* const* EnvironmentForOthers();
