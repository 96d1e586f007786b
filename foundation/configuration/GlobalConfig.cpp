#include "foundation/configuration/GlobalConfig.h"

#include "engine/core/ProcessValue.h"

static ProcessValue<GlobalConfig> productionConfig;
static ProcessValue<GlobalConfig> stagingConfig;

GlobalConfig& GlobalConfig::production() { return *productionConfig; }

GlobalConfig& GlobalConfig::staging() { return *stagingConfig; }
