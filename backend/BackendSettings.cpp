/*
 * Defines GlobalConfig::instance() through its alias, handing all callers the same settings.
 */
#include "backend/BackendSettings.h"

#include "engine/core/ProcessValue.h"

static ProcessValue<BackendSettings> settings;

BackendSettings& BackendSettings::instance() { return *settings; }
