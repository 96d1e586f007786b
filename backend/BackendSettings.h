#pragma once

#include "foundation/configuration/GlobalConfig.h"

using BackendSettings = GlobalConfig; // its former name
