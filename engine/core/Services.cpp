#include "engine/core/Services.h"

#include <algorithm>
#include <utility>

void Services::EndAll() {
    while (!inOrder_.empty()) {
        const std::shared_ptr<void> newest = std::move(inOrder_.back());
        inOrder_.pop_back();
        std::replace(byType_.begin(), byType_.end(), newest.get(), static_cast<void*>(nullptr));
    }
}
