#pragma once

#include <memory>
#include <string>
#include <vector>

enum class RewardItemRarity { Common, Rare, Epic }; // the numbers of ModRarity

class RewardItem;
using RewardItems = std::vector<std::shared_ptr<RewardItem>>;

// Something that a chest can hold.
class RewardItem {
public:
    explicit RewardItem(RewardItemRarity itemRarity) : rarity(itemRarity) {}
    virtual ~RewardItem() = default;

    RewardItemRarity rarity;

    virtual bool IsObtainable() const = 0;
    virtual void Obtain() = 0; // gives it to the player, and saves that
    virtual std::string AggregationKey() const = 0;
    virtual std::shared_ptr<RewardItem> Aggregate(const RewardItem& other) const = 0;

    // Items of one key become one, where the first of them stood.
    static RewardItems AggregateItems(const RewardItems& items);
};
