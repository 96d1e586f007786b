#pragma once // not used by the application yet

#include "admin/devtools/DisableInPlay.h"

// For what players must not see. No build shows it.
class DisableInRelease : public DisableInPlay {};
