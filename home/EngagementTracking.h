#pragma once

// Reports once for each installation that its player has come back again and again, for a week and for two.
void TrackUserEngagementIfNeeded();
