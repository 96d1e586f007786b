#include "engine/async/Coroutine.h"

#include "engine/async/TaskState.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"

#include <utility>

Coroutine::Coroutine(std::shared_ptr<TaskState> state, CancellationToken object, CancellationToken token)
    : state_(std::move(state)),
      ties_ {{World::Current().lifetime(), *this}, {std::move(object), *this}, {std::move(token), *this}} {
    state_->coroutine = this;
}

bool Coroutine::HasEnded() const {
    return ties_[0].lifetime.HasEnded() || ties_[1].lifetime.HasEnded() || ties_[2].lifetime.HasEnded();
}

bool Coroutine::IsWaitOver(const TaskState* awaited) const {
    return IsMainThread() && (!awaited || awaited->status != TaskStatus::Running) && !HasEnded();
}

void Coroutine::Suspend(std::coroutine_handle<> position, TaskState* awaited) {
    position_ = position;
    awaited_ = awaited;
    RunOnMainThread([this] { WaitOnMainThread(); });
}

void Coroutine::WaitOnMainThread() {
    ReturnFromWorker();
    if (HasEnded())
        return Cancel();
    if (IsWaitOver(awaited_))
        return Continue();
    awaited_->waiting.Add(placeAtAwaited_);
    for (Tie& tie : ties_)
        if (tie.lifetime.state_)
            tie.lifetime.state_->waiting.Add(tie.place);
}

void Coroutine::GoToWorker(std::coroutine_handle<> position) {
    position_ = position;
    if (HasEnded())
        return Cancel();
    isOnWorker_ = true;
    for (Tie& tie : ties_)
        if (tie.lifetime.state_)
            ++tie.lifetime.state_->coroutinesOnWorkers;
    RunOnWorker([position] { position.resume(); });
}

void Coroutine::ReturnFromWorker() {
    if (!std::exchange(isOnWorker_, false))
        return;
    for (Tie& tie : ties_)
        if (tie.lifetime.state_)
            --tie.lifetime.state_->coroutinesOnWorkers;
}

void Coroutine::Finish(std::coroutine_handle<> position) {
    position_ = position;
    RunOnMainThread([this] { Destroy(); });
}

void Coroutine::Continue() {
    LeaveLifetimes();
    if (HasEnded())
        Cancel();
    else
        position_.resume();
}

void Coroutine::Cancel() {
    state_->outcome = TaskStatus::Cancelled;
    Destroy();
}

void Coroutine::EndWithLifetime() {
    // If what it waits for has to end as well, that goes first: it may use variables of this coroutine,
    // and it may be on a worker. Its end will lead back here.
    const Coroutine* awaited = awaited_->coroutine;
    if (awaited && awaited->HasEnded())
        LeaveLifetimes();
    else
        Cancel();
}

void Coroutine::Destroy() {
    ReturnFromWorker();
    LeaveLifetimes();
    placeAtAwaited_.Leave();
    std::shared_ptr<TaskState> state = state_;
    state->coroutine = nullptr;
    position_.destroy(); // and this object with it
    TaskState::Finish(std::move(state));
}

void Coroutine::LeaveLifetimes() {
    for (Tie& tie : ties_)
        tie.place.Leave();
}
