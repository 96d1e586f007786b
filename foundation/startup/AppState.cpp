/*
 * Gives each AppState the word that reports and the crash detector use for it.
 */
#include "foundation/startup/AppState.h"

#include <stdexcept>

std::string_view ToAnalyticsString(AppState state) {
    switch (state) {
    case AppState::Active:
        return "active";
    case AppState::Inactive:
        return "inactive";
    }
    throw std::out_of_range("state");
}
