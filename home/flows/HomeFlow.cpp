/*
 * Passes the manager off as the cancellation token that it is; this conversion needs its full
 * type, which the header only declares.
 */
#include "home/flows/HomeFlow.h"

#include "home/HomeUISceneManager.h"

HomeFlow::operator const CancellationToken&() const { return manager; }
