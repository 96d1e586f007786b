#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <cstdint>
#include <functional>
#include <string>

class Label;

// A line of the profiling overlay: one kind of memory now, and on average in the last whole interval.
class InGameProfileStats : public Component {
public:
    enum class StatsType { allocatedRam, reservedRam, scriptHeapRam, iosRam }; // the last two are 0 here

    // Set by the template
    StatsType statsType = StatsType::allocatedRam;
    Ref<Label> label;
    float interval = 5; // seconds

    float lastAvg = 0; // bytes

    virtual std::int64_t GetStats() const; // bytes
    std::string GetLabel() const;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    double intervalStart_ = 0;
    std::int64_t intervalSum_ = 0;
    std::int64_t intervalFrameCount_ = 0;
};
