// The same for tests.
#pragma once

#include "cmake/Precompiled.h"

#include <gmock/gmock.h>
