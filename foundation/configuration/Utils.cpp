#include "foundation/configuration/Utils.h"

#include "engine/core/ProcessValue.h"

static ProcessValue<Utils::Build> currentBuild;

Utils::Build& Utils::build() { return *currentBuild; }
