#pragma once

#include "engine/core/Threads.h"

#include <cassert>
#include <cstddef>
#include <memory>
#include <vector>

// What the other folders add to a World: its physics, its sound, its window. Each is made when first
// asked for, without parameters, and goes with the World, the newest first. For the main thread: a worker
// takes a reference along.
class Services {
public:
    template <class T> T& Get() {
        assert(IsMainThread());
        static const std::size_t index = typeCount_++;
        if (index >= byType_.size())
            byType_.resize(index + 1);
        if (!byType_[index]) {
            const auto service = std::make_shared<T>(); // may ask for others
            byType_[index] = service.get();
            inOrder_.push_back(service);
        }
        return *static_cast<T*>(byType_[index]);
    }

    void EndAll();

private:
    static inline std::size_t typeCount_ = 0;

    std::vector<void*> byType_;
    std::vector<std::shared_ptr<void>> inOrder_;
};
