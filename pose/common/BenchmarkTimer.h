#pragma once

#include <limits>
#include <string>
#include <vector>

// Times the sections of work that is done over and over, and logs them once in a while. For one thread at
// a time.
class BenchmarkTimer {
public:
    struct AggregatedItem {
        std::string label;
        double sum = 0; // milliseconds
        double max = 0;
        double min = std::numeric_limits<double>::infinity();
        int count = 0;

        void Add(double value);
        double Avg() const;
        std::string DebugString() const;
    };

    BenchmarkTimer(std::string tag, bool enableDebugLogs);

    void Record(const char* label); // a section goes on to the next one
    void Finalize(int period);      // ends a run; every so many runs there is a report

    const std::vector<AggregatedItem>& items() const { return items_; }
    const AggregatedItem& totalItem() const { return totalItem_; }

private:
    static constexpr int kMaxMeasurements = 1024;

    struct Measurement {
        const char* label;
        double time;
    };

    void AddToItem(const char* label, double duration);
    void Report();

    std::string tag_;
    bool enableDebugLogs_;
    std::vector<Measurement> measurements_;
    std::vector<AggregatedItem> items_;
    AggregatedItem totalItem_;
    int count_ = 0;
};
