#include "progression/rewards/RewardItem.h"

#include <algorithm>

RewardItems RewardItem::AggregateItems(const RewardItems& items) {
    RewardItems aggregated;
    for (const std::shared_ptr<RewardItem>& item : items) {
        const auto same = std::ranges::find(aggregated, item->AggregationKey(), &RewardItem::AggregationKey);
        if (same == aggregated.end())
            aggregated.push_back(item);
        else
            *same = (*same)->Aggregate(*item);
    }
    return aggregated;
}
