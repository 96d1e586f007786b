#pragma once

#include <string>

// The user's id at the backend, which sets it; empty before the first login.
std::string& CurrentUserId();
