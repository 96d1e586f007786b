/*
 * Keeps the tasks by id, announces their states a frame late and picks those to start next, by
 * age.
 */
#include "media/files/UploadTaskStore.h"

#include "engine/async/Waits.h"

#include <algorithm>

using State = UploadTask::State;

void UploadTaskStore::Add(const TaskRef& task) {
    const auto [entry, isNew] = tasksById_.try_emplace(task->id());
    if (!isNew)
        return;
    entry->second.task = task;
    // The subscription lives in the entry and ends with its removal; the lookup by at() relies on
    // that.
    task->state.Subscribe(entry->second.subscription, WhileBusy::Wait,
        [this, task = task.get()](State state) { return Announce(tasksById_.at(task->id()).task, state); });
}

Task<void> UploadTaskStore::Announce(TaskRef task, State state) {
    co_await NextFrame();
    if (task->state.value() == state) // else the next state is announced, too
        onTaskChanged.Publish(task);
}

std::vector<UploadTaskStore::TaskRef> UploadTaskStore::GetUploadTasksToProcess(std::size_t count) const {
    std::vector<TaskRef> tasks;
    for (const auto& [id, entry] : tasksById_)
        tasks.push_back(entry.task);
    std::ranges::stable_sort(tasks, {}, [](const TaskRef& task) { return task->uploadRequest.creationDate; });
    tasks.resize(std::min(tasks.size(), count));
    // Filtering comes after the cut: with a count of 3 and the two oldest uploading, just the
    // third is returned, not the fourth and fifth too.
    std::erase_if(tasks, [](const TaskRef& task) {
        return task->state.value() != State::Pending && task->state.value() != State::Failed;
    });
    return tasks;
}
