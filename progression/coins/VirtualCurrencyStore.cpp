/*
 * Keeps the amount of a currency in memory and in the saved games. Gain and Spend work out the new
 * amount and hand it to Change, which tells the subscribers, saves and logs, in that order.
 * Loading gives a store with 0 when nothing was saved yet, while an entry that cannot be read
 * throws, and the caller decides what becomes of it.
 */
#include "progression/coins/VirtualCurrencyStore.h"

#include "engine/core/Names.h"
#include "engine/storage/SaveGames.h"
#include "foundation/Logger.h"

#include <fmt/format.h>

namespace {

constexpr float mostActivityCoins = 30;

// The names of these fields are the stored format.
struct StoredCurrency {
    std::int32_t type = 0;
    float amount = 0;
};

// The key and the maximum below hold for this one currency; another needs its own before it may
// pass here.
void RequireKnown(VirtualCurrencyType type) {
    if (type != VirtualCurrencyType::ActivityCoin)
        throw std::logic_error(fmt::format("The currency {} is not implemented", int(type)));
}

} // namespace

std::string_view VirtualCurrencyTypeMethods::StringValue(VirtualCurrencyType type) {
    RequireKnown(type);
    return "activityCoin";
}

VirtualCurrencyStore::VirtualCurrencyStore(VirtualCurrencyType currency, float startAmount)
    : type(currency), amount(startAmount) {
    RequireKnown(type);
}

std::shared_ptr<VirtualCurrencyStore> VirtualCurrencyStore::LoadFromLocal(VirtualCurrencyType type) {
    const std::optional<StoredCurrency> stored = Saved().Find<StoredCurrency>(GetStoreKey(type));
    return stored ? std::make_shared<VirtualCurrencyStore>(type, stored->amount) : GetInitialValue(type);
}

std::shared_ptr<VirtualCurrencyStore> VirtualCurrencyStore::GetInitialValue(VirtualCurrencyType type) {
    return std::make_shared<VirtualCurrencyStore>(type, 0);
}

std::string VirtualCurrencyStore::GetStoreKey(VirtualCurrencyType type) {
    return "virtualCurrency:" + std::string(VirtualCurrencyTypeMethods::StringValue(type));
}

float VirtualCurrencyStore::maxAmount() const { return mostActivityCoins; }

void VirtualCurrencyStore::SaveToLocal() const {
    Saved().Set(GetStoreKey(type), StoredCurrency {std::int32_t(type), amount.value()});
}

float VirtualCurrencyStore::Gain(float gained, bool allowExceedMaxAmount) {
    const float sum = amount.value() + gained;
    // Only the top is capped: 25 + 10 gives 30, while a negative gain passes unchanged. The log
    // still names the 10 that were asked for.
    Change(allowExceedMaxAmount ? sum : std::min(sum, maxAmount()), "Gained", gained);
    return amount.value();
}

bool VirtualCurrencyStore::Spend(float spent, bool allowNegativeVales) {
    // Spending the exact amount is allowed and leaves 0. A refusal neither saves nor logs.
    if (!allowNegativeVales && spent > amount.value())
        return false;
    Change(amount.value() - spent, "Spent", spent);
    return true;
}

void VirtualCurrencyStore::Change(float newAmount, std::string_view verb, float difference) {
    // Set first, because SaveToLocal reads the amount from here. If saving throws, memory already
    // holds the new amount, so the caller has to load the store again to match what is stored.
    amount.Set(newAmount);
    SaveToLocal();
    Logger::Log(fmt::format("[VirtualCurrencyStore] {} {} {}. Current amount = {}.", verb, difference,
        NameOf(type), amount.value()));
}
