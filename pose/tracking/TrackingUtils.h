#pragma once

#include <vector>

// Decides which of the things that were just seen is which of those that are followed.

struct TrackingLink {
    int index1 = 0;
    int index2 = 0;
    double score = 0;
};

struct MatchResult {
    bool matched = false;
    double matchScore = 0; // the higher the better
};

namespace TrackingUtils {

// The best links win, as long as neither end is taken.
std::vector<TrackingLink> GetMatchFromLinks(std::vector<TrackingLink> links);

// Tries every pair of two lists. The links name their places in them.
template <class T1, class T2, class ScoreMatch>
std::vector<TrackingLink> GetMatch(
    const std::vector<T1>& sample1, const std::vector<T2>& sample2, ScoreMatch scoreMatch) {
    std::vector<TrackingLink> links;
    links.reserve(sample1.size() * sample2.size());
    for (std::size_t index1 = 0; index1 < sample1.size(); ++index1) {
        for (std::size_t index2 = 0; index2 < sample2.size(); ++index2) {
            const MatchResult result = scoreMatch(sample1[index1], sample2[index2]);
            if (result.matched)
                links.push_back({int(index1), int(index2), result.matchScore});
        }
    }
    return GetMatchFromLinks(std::move(links));
}

} // namespace TrackingUtils
