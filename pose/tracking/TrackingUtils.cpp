/*
 * Picks links greedily, from the highest score down, so the sum of scores needn't be the largest
 * possible. The order of equal scores is not defined.
 */
#include "pose/tracking/TrackingUtils.h"

#include <algorithm>

std::vector<TrackingLink> TrackingUtils::GetMatchFromLinks(std::vector<TrackingLink> links) {
    std::sort(links.begin(), links.end(),
        [](const TrackingLink& a, const TrackingLink& b) { return a.score > b.score; });

    // Links that hold move to the front.
    auto end = links.begin();
    for (const TrackingLink& link : links) {
        const bool isTaken = std::any_of(links.begin(), end, [&](const TrackingLink& better) {
            return better.index1 == link.index1 || better.index2 == link.index2;
        });
        // The end never passes the link being read, so no unread link is overwritten.
        if (!isTaken)
            *end++ = link;
    }
    links.erase(end, links.end());
    return links;
}
