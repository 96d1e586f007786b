#pragma once

#include <string>

// A new identifier that nobody can guess, such as "7f9c24e8-3b12-4fef-91e0-5a8d2b7c1d36".
std::string MakeGuid();
