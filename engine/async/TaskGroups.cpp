#include "engine/async/TaskGroups.h"

#include "engine/async/Completion.h"

Task<void> All(std::vector<Task<void>> tasks) {
    for (const Task<void>& task : tasks)
        co_await task;
}

static Task<void> ReportEnd(
    AnyTask task, std::size_t index, Completion<std::size_t> first, CancellationToken) {
    co_await Outcome(task);
    first.Succeed(index);
}

Task<std::size_t> First(std::vector<AnyTask> tasks) {
    const Lifetime race; // the reports that come too late end with it
    const Completion<std::size_t> first;
    for (std::size_t i = 0; i < tasks.size(); ++i)
        Forget(ReportEnd(tasks[i], i, first, race));
    co_return co_await first.task();
}
