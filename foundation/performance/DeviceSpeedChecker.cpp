/*
 * Times the pose models on one processor after the other, picks a model and processor from the
 * averages, stores the pick and puts it into the configuration. MeasureAndApply leads through it:
 * MeasureModel gets one average from TimeRuns and AverageOfStableSamples, Choose decides, Apply
 * changes the configuration. Failures and timeouts do not stop the check but end up as a low frame
 * rate. The stored pick is what GetPoseDetectionSpeedLevel later reads, without measuring again.
 */
#include "foundation/performance/DeviceSpeedChecker.h"

#include "engine/async/TaskGroups.h"
#include "engine/core/Stopwatch.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AppEvents.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "pose/common/BasicUtils.h"
#include "pose/detector/PoseDetectionConfig.h"
#include "pose/detector/TarnPoseDetector.h"
#include "pose/networks/MlProcessorUtils.h"

#include <algorithm>
#include <fmt/format.h>

using MlProcessorUtils::ProcessorTypeString;
using Result = PoseDetectionTestResult;

// 2000 ms, which also stands in for runs without a time; as a frame rate it is 0.5, well below
// minFPS.
constexpr double timeLimitMs = DeviceSpeedChecker::detectionTimeout * 1000;

static void LogLine(const std::string& text) { Logger::Log("[Pose Detection Test] " + text); }

// ---- Measuring -------------------------------------------------------------------------------------

static Task<double> TimeNeededForPoseDetectionInMs(std::shared_ptr<TarnPoseDetector> detector) {
    co_await OnWorker();
    const cv::Size size = detector->mlInputSize();
    const cv::Mat blankFrame = cv::Mat::zeros(size.width, size.height, CV_8UC4); // any size will do
    // The clock starts after the switch to the worker and the making of the frame, so that neither
    // is counted.
    const double start = BasicUtils::NowMs();
    PoseUtils::PoseDetectionInRoi(blankFrame, *detector);
    co_return BasicUtils::NowMs() - start;
}

// Makes numberOfRun rounds, not runs: a round that finds the last run still going waits for that
// one again instead of starting another. So the result holds at most numberOfRun samples, and
// fewer after a timeout or an error.
Task<std::vector<double>> DeviceSpeedChecker::TimeRuns(
    Run run, int numberOfRun, std::string name, CancellationToken token) {
    std::vector<double> samples;
    std::optional<Task<double>> last;
    for (int i = 0; i < numberOfRun; ++i) {
        const bool canStart = !last || !last->IsRunning();
        if (canStart)
            last = run();
        try {
            const double milliseconds = co_await WithTimeLimit(detectionTimeout, *last, token);
            // A late run that ends in a later round has broken its limit already, so its time is
            // dropped.
            if (canStart)
                samples.push_back(milliseconds);
        } catch (const std::exception& error) {
            LogLine("Fail to run test on " + name + ": " + error.what());
        }
    }
    co_return samples;
}

Task<double> DeviceSpeedChecker::AverageTimeNeededForPoseDetectionMs(
    std::string modelName, ProcessorType processorType, int numberOfRun, CancellationToken token) {
    // The detector is built on the worker, to keep the main thread free. The loop over the runs
    // goes on from the main thread, and each run switches to the worker by itself.
    co_await OnWorker();
    const auto detector =
        std::make_shared<TarnPoseDetector>(cv::Size(256, 144), processorType, modelName, true);
    co_await OnMainThread();
    // The lambda and each run hold a share of the detector, so a run that outlasts its time limit
    // still has it to work with.
    const std::vector<double> samples =
        co_await TimeRuns([detector] { return TimeNeededForPoseDetectionInMs(detector); }, numberOfRun,
            ProcessorTypeString(processorType) + "] " + modelName, token);
    co_return AverageOfStableSamples(samples, numberOfRun);
}

static double Median(std::vector<double> values) {
    // For an odd count both indices are the same, for six values they are 2 and 3. The values must
    // not be empty, or size() - 1 would wrap round.
    std::ranges::sort(values);
    return (values[(values.size() - 1) / 2] + values[values.size() / 2]) / 2;
}

// Keeps a sample if the next one is within 5 ms of it. From 20, 21, 40, 41, 41, 60 it keeps 20, 40
// and the first 41, which average 33.67. The last sample has no next one and serves just for
// comparison. Writing i + 1 < size() keeps an empty list from wrapping round.
double DeviceSpeedChecker::AverageOfStableSamples(std::vector<double> milliseconds, int numberOfRun) {
    std::vector<double> stable;
    for (std::size_t i = 0; i + 1 < milliseconds.size(); ++i)
        if (std::abs(milliseconds[i] - milliseconds[i + 1]) <= droppingUnstableSampleThreshold)
            stable.push_back(milliseconds[i]);
    if (!stable.empty())
        return BasicUtils::Average(stable);
    // With 20 and 90 from six runs, four times 2000 is added and the median is 2000, so a few good
    // runs cannot hide that most failed.
    milliseconds.resize(std::size_t(numberOfRun), timeLimitMs); // those that never ended
    return Median(std::move(milliseconds));                     // jitter says nothing of speed
}

static Task<Result> MeasureModel(std::string modelName, ProcessorType processorType) {
    static constexpr int runs = DeviceSpeedChecker::numberOfRunForPoseDetectionCheck;
    const std::string processor = ProcessorTypeString(processorType);
    const double start = BasicUtils::NowMs();
    // The runs take their cancellation token from this object, which lives as long as this
    // attempt.
    const Lifetime attempt;
    // Stays at the limit if the measuring throws, so a model that fails gets 1000 / 2000 = 0.5 fps
    // and is still listed.
    double milliseconds = timeLimitMs;
    try {
        // 12 seconds for six runs, which have to cover the building of the detector as well.
        milliseconds = co_await WithTimeLimit(DeviceSpeedChecker::detectionTimeout * runs,
            DeviceSpeedChecker::AverageTimeNeededForPoseDetectionMs(modelName, processorType, runs, attempt));
    } catch (const std::exception& error) {
        LogLine(fmt::format("Fail to run tests on {}] {}: {}", processor, modelName, error.what()));
    }
    LogLine(fmt::format("Ran test on [{}] {} in {}ms", processor, modelName, BasicUtils::NowMs() - start));
    co_return Result {modelName, 1000 / milliseconds, processorType};
}

Task<std::vector<Result>> DeviceSpeedChecker::GetAllAverageFPSForPoseDetection() {
    const double start = BasicUtils::NowMs();
    std::vector<Result> results;
    for (const ProcessorType processorType : {ProcessorType::GPU, ProcessorType::NNAPI}) {
        const auto& models = PoseDetectionConfig::poseModelNames;
        for (auto model = models.rbegin(); model != models.rend(); ++model) { // the fastest first
            results.push_back(co_await MeasureModel(std::string(*model), processorType));
            const double fps = results.back().averageFPS;
            // The slow result is already in the list, and Choose needs it to judge the processor
            // by its slowest model. The break leaves the inner loop alone, so the next processor
            // still gets its turn.
            if (fps < minFPS) {
                LogLine(fmt::format("Skip remaining model as avgFPS({}) < minFPS({})", fps, minFPS));
                break;
            }
        }
    }

    std::string lines;
    for (const Result& result : results)
        lines += fmt::format("\n[{}] {} - {}fps", ProcessorTypeString(result.processorType), result.modelName,
            int(result.averageFPS));
    LogLine(fmt::format("Ran full test in {}ms\nresults:{}", BasicUtils::NowMs() - start, lines));
    co_return results;
}

// ---- Deciding --------------------------------------------------------------------------------------

// The processor whose slowest model is the fastest; of its models the most exact one that is fast enough.
DeviceSpeedChecker::Choice DeviceSpeedChecker::Choose(std::vector<Result> results) {
    // Slowest first; the steps below all build on this order.
    std::stable_sort(results.begin(), results.end(),
        [](const Result& a, const Result& b) { return a.averageFPS < b.averageFPS; });
    std::map<ProcessorType, double> slowest;
    // try_emplace leaves an existing entry alone, so the first result of a processor, its slowest,
    // is the one that stays.
    for (const Result& result : results)
        slowest.try_emplace(result.processorType, result.averageFPS);
    // With 60, 50, 35 on one processor and 70, 55, 40 on the other, 35 stands against 40 and the
    // second wins. On a tie the processor that comes first in the map is taken. The results must
    // not be empty, since the iterator is read at once.
    const ProcessorType chosen = std::max_element(slowest.begin(), slowest.end(), [](auto& a, auto& b) {
        return a.second < b.second;
    })->first;
    std::erase_if(results, [&](const Result& result) { return result.processorType != chosen; });

    // The first one that reaches 30 fps is the slowest that does: of 40, 55 and 70 it is 40.
    const auto preferred = std::find_if(results.begin(), results.end(),
        [](const Result& result) { return result.averageFPS >= preferredFPS; });
    // None reaches it, so the last and fastest is used, while the empty preferred result tells
    // that it is a makeshift.
    if (preferred == results.end())
        return {.preferredResult = {}, .resultToSelect = results.back()};
    return {.preferredResult = *preferred, .resultToSelect = *preferred};
}

// The configuration belongs to the main thread.
static void Apply(const Result& result, PoseDetectionConfig& config) {
    // The old name is read first, because the log and the analytics need it after the
    // configuration has changed. Model and processor are compared separately, so an unchanged one
    // is neither reported nor set.
    if (const std::string before = config.CurrentPoseModelName(); before != result.modelName) {
        LogLine("Changing default model: " + before + " -> " + result.modelName);
        Analytics::TrackPoseDetectionModelUpdate(before, result.modelName);
        config.SetDefaultModel(result.modelName);
    }
    if (config.CurrentProcessorType() != result.processorType) {
        const std::string before = config.CurrentProcessorlName();
        const std::string after = ProcessorTypeString(result.processorType);
        LogLine("Changing default processorType: " + before + " -> " + after);
        Analytics::TrackPoseDetectionProcessorUpdate(before, after);
        config.SetDefaultProcessorType(result.processorType);
    }
}

// Takes its own share of the configuration, which lives in the coroutine until the end.
static Task<void> MeasureAndApply(std::shared_ptr<PoseDetectionConfig> config) {
    Analytics::TrackPoseDetectionSpeedTestStart();
    Stopwatch stopwatch;
    stopwatch.Start();
    const std::vector<Result> results = co_await DeviceSpeedChecker::GetAllAverageFPSForPoseDetection();
    // Stopped before the choice, so that the reported time is that of the measuring.
    stopwatch.Stop();

    const auto [preferred, selected] = DeviceSpeedChecker::Choose(results);
    LogLine(fmt::format("resultToSelect - model: {}, processorType: {}, fps: {}", selected.modelName,
        ProcessorTypeString(selected.processorType), int(selected.averageFPS)));
    // From here on GetPoseDetectionSpeedLevel answers by this result.
    PlayerPrefsStore::SetPoseDetectionTestResultToSelect(selected);
    Analytics::TrackPoseDetectionSpeedTestResults(results, preferred, selected, stopwatch.milliseconds());
    Apply(selected, *config);
}

DeviceSpeedChecker::DeviceSpeedChecker(std::shared_ptr<PoseDetectionConfig> poseDetectionConfig)
    : poseDetectionConfig_(std::move(poseDetectionConfig)) {}

// Not a coroutine itself: it hands the pointer over and returns the task, so nothing in the task
// refers to this checker.
Task<void> DeviceSpeedChecker::RunPoseDetectionConfigAdjustment() const {
    return MeasureAndApply(poseDetectionConfig_);
}

// 4.99 fps is Block, 5 is Warn and 30 is Pass; before a check has ever been stored it is Unknown.
DeviceCompatibilityLevel DeviceSpeedChecker::GetPoseDetectionSpeedLevel() {
    const std::optional<Result> result = PlayerPrefsStore::poseDetectionTestResultToSelect();
    if (!result)
        return DeviceCompatibilityLevel::Unknown;
    if (result->averageFPS < minFPS)
        return DeviceCompatibilityLevel::Block;
    return result->averageFPS < preferredFPS ? DeviceCompatibilityLevel::Warn
                                             : DeviceCompatibilityLevel::Pass;
}
