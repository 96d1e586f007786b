/*
 * Reads one kind of memory in each frame and writes the present value and the average of the last
 * interval into a label. All lines share one reading of the process, renewed about twice a second,
 * so that measuring costs little.
 */
#include "admin/devtools/InGameProfileStats.h"

#include "engine/core/ProcessValue.h"
#include "engine/core/Time.h"
#include "engine/device/Machine.h"
#include "engine/ui/Label.h"

#include <fmt/format.h>

#include <optional>

static constexpr float bytesPerMegabyte = 1 << 20;

namespace {

struct Reading {
    // Empty until the first reading, which makes RecentMemoryUse read at once.
    std::optional<double> seconds;
    MemoryUse memory;
};

ProcessValue<Reading> lastReading;

// The allocator walks through its free lists to answer, which would show in the very frames that are
// measured.
const MemoryUse& RecentMemoryUse() {
    constexpr double secondsBetweenReadings = 0.5;
    const double now = Now().seconds(Clock::Unscaled);
    if (!lastReading->seconds || now > *lastReading->seconds + secondsBetweenReadings)
        *lastReading = {now, ReadMemoryUse()};
    return lastReading->memory;
}

} // namespace

std::int64_t InGameProfileStats::GetStats() const {
    switch (statsType) {
    case StatsType::allocatedRam:
        // The reading is in megabytes, while GetStats answers in bytes.
        return std::int64_t(RecentMemoryUse().allocated * bytesPerMegabyte);
    case StatsType::reservedRam:
        return std::int64_t(RecentMemoryUse().resident * bytesPerMegabyte);
    case StatsType::scriptHeapRam:
    case StatsType::iosRam:
        return 0;
    }
    // Reached only with a value outside the enumeration.
    throw std::logic_error("This kind of memory is not implemented");
}

std::string InGameProfileStats::GetLabel() const {
    // Has to keep the order of StatsType, whose value is the index.
    constexpr std::array labels {"Allocated RAM", "Reserved RAM", "Script Heap", "iOS RAM"};
    return labels.at(std::size_t(statsType));
}

void InGameProfileStats::OnStart() { intervalStart_ = Now().seconds(Clock::Unscaled); }

void InGameProfileStats::OnFrame() {
    const double now = Now().seconds(Clock::Unscaled);
    const std::int64_t bytes = GetStats();
    // Each frame counts the same, however long it took: 150 frames in an interval give a sum of
    // 150 readings, divided by 150.
    intervalSum_ += bytes;
    ++intervalFrameCount_;
    // The frame that ends an interval still belongs to it. Until the first one ends, the average
    // shows 0.
    if (now > intervalStart_ + interval) {
        lastAvg = float(intervalSum_) / float(intervalFrameCount_);
        intervalStart_ = now;
        intervalSum_ = intervalFrameCount_ = 0;
    }
    if (label)
        label->SetText(fmt::format("{}: {:5.1f}MB {:5.1f}MB", GetLabel(), float(bytes) / bytesPerMegabyte,
            lastAvg / bytesPerMegabyte));
}
