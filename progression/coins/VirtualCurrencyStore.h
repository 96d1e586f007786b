#pragma once

#include "engine/async/ReactiveProperty.h"

#include <memory>
#include <string>

enum class VirtualCurrencyType { ActivityCoin = 1 };

namespace VirtualCurrencyTypeMethods {
std::string_view StringValue(VirtualCurrencyType type);
}

// The coins of this device. Every change is saved and logged before the call returns; what goes wrong with
// the saved games reaches the caller.
class VirtualCurrencyStore {
public:
    VirtualCurrencyStore(VirtualCurrencyType currency, float startAmount);

    static std::shared_ptr<VirtualCurrencyStore> LoadFromLocal(VirtualCurrencyType type);
    static std::shared_ptr<VirtualCurrencyStore> GetInitialValue(VirtualCurrencyType type);
    static std::string GetStoreKey(VirtualCurrencyType type);

    const VirtualCurrencyType type;
    ReactiveProperty<float> amount;
    float maxAmount() const;

    float Gain(float gained, bool allowExceedMaxAmount); // the new amount; the gain may be negative
    bool Spend(float spent, bool allowNegativeVales);    // false if there is not enough
    void SaveToLocal() const;

private:
    void Change(float newAmount, std::string_view verb, float difference);
};
