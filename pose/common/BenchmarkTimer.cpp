/*
 * Turns time stamps into durations of named sections. Record notes when a section starts, and
 * Finalize takes the differences between neighbours, adds them to the item of each label and
 * empties the list for the next run. After every period of runs the items are reported and begun
 * anew.
 */
#include "pose/common/BenchmarkTimer.h"

#include "engine/core/Log.h"
#include "pose/common/BasicUtils.h"

#include <fmt/format.h>

void BenchmarkTimer::AggregatedItem::Add(double value) {
    sum += value;
    max = std::max(max, value);
    min = std::min(min, value);
    ++count;
}

double BenchmarkTimer::AggregatedItem::Avg() const { return count == 0 ? 0 : sum / count; }

std::string BenchmarkTimer::AggregatedItem::DebugString() const {
    const std::string name = label.empty() ? "" : "[" + label + "]";
    return fmt::format("{} | MIN:{:.2f}ms | AVG:{:.2f}ms | MAX:{:.2f}ms", name, min, Avg(), max);
}

BenchmarkTimer::BenchmarkTimer(std::string tag, bool enableDebugLogs)
    : tag_(std::move(tag)), enableDebugLogs_(enableDebugLogs) {}

// The last place is kept for the end of the run.
void BenchmarkTimer::Record(const char* label) {
    // Further records are dropped without a word. The label is kept as a pointer, so its text must
    // live until Finalize.
    if (measurements_.size() + 1 < kMaxMeasurements)
        measurements_.push_back({label, BasicUtils::NowMs()});
}

void BenchmarkTimer::Finalize(int period) {
    if (!measurements_.empty()) {
        // This entry closes the last section and gets no item of its own.
        measurements_.push_back({"_last", BasicUtils::NowMs()});
        for (std::size_t i = 0; i + 1 < measurements_.size(); ++i)
            AddToItem(measurements_[i].label, measurements_[i + 1].time - measurements_[i].time);
        totalItem_.Add(measurements_.back().time - measurements_.front().time);
        measurements_.clear();
    }
    // Runs without a record count as well. The period must not be 0.
    if (++count_ % period == 0)
        Report();
}

// The first time of a section is not counted, for it often includes making things.
void BenchmarkTimer::AddToItem(const char* label, double duration) {
    const auto item = std::find_if(items_.begin(), items_.end(),
        [&](const AggregatedItem& candidate) { return candidate.label == label; });
    // The new item keeps a count of 0 until its label comes again, be it in the same run.
    if (item == items_.end())
        items_.push_back({.label = label});
    else
        item->Add(duration);
}

void BenchmarkTimer::Report() {
    if (enableDebugLogs_) {
        for (const AggregatedItem& item : items_)
            Log(LogLevel::Line, "[Benchmark] [" + tag_ + "]: " + item.DebugString());
        Log(LogLevel::Line, "[Benchmark] [" + tag_ + "](total): " + totalItem_.DebugString());
    }
    // This happens without logging too, so the first time of each section is left out again after
    // every report.
    items_.clear();
    totalItem_ = {};
}
