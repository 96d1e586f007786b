#pragma once

#include <string>

// Changes a setting of the build, of which the command line says "isEditor=true" or
// "storeAddress=https://...". Throws an error that a person can read.
void ChangeBuildSetting(const std::string& setting);
