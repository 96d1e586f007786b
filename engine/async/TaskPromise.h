#pragma once

#include "engine/async/Coroutine.h"
#include "engine/async/Task.h"
#include "engine/core/Threads.h"

#include <string>
#include <string_view>

// How the compiler turns a function that returns a Task into a coroutine.
//
// The end of a task resumes whoever awaits it directly, without symmetric transfer: compilers make
// that a plain call when they do not optimise. So the stack grows by one level for each task that
// waits for another, and never with the number of waits.

struct TaskWait {
    Coroutine& coroutine;
    std::shared_ptr<TaskState> task;

    bool await_ready() const { return coroutine.IsWaitOver(task.get()); }
    void await_suspend(std::coroutine_handle<> position) const { coroutine.Suspend(position, task.get()); }
    void await_resume() const {}
};

template <class T> struct ResultWait : TaskWait {
    T await_resume() const { return TakeResult<T>(task); }
};

struct OutcomeWait : TaskWait {
    TaskStatus await_resume() const { return task->status; }
};

struct WorkerWait {
    Coroutine& coroutine;

    bool await_ready() const { return !IsMainThread(); }
    void await_suspend(std::coroutine_handle<> position) const { coroutine.GoToWorker(position); }
    void await_resume() const {}
};

struct FinalWait {
    Coroutine& coroutine;

    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<> position) const noexcept { coroutine.Finish(position); }
    void await_resume() const noexcept {}
};

// The compiler shows the promise every parameter of the coroutine. The first one is the object itself
// in a member function; the coroutine is tied to it if it has a lifetime, and to the first token.

inline CancellationToken FindObject() { return {}; }

template <class First, class... Others> CancellationToken FindObject(First& first, Others&...) {
    if constexpr (std::is_convertible_v<First&, const CancellationToken&>)
        return first;
    else
        return {};
}

inline CancellationToken FindToken() { return {}; }

template <class First, class... Others> CancellationToken FindToken(First& first, Others&... others) {
    if constexpr (std::is_same_v<First, CancellationToken>)
        return first;
    else
        return FindToken(others...);
}

template <class T> class TaskPromiseBase : public Coroutine {
public:
    template <class... Parameters>
    explicit TaskPromiseBase(Parameters&... parameters)
        : Coroutine(std::make_shared<TaskResult<T>>(), FindObject(parameters...), FindToken(parameters...)) {}

    Task<T> get_return_object() { return Task<T>(std::static_pointer_cast<TaskResult<T>>(state_)); }
    std::suspend_never initial_suspend() const noexcept { return {}; }
    FinalWait final_suspend() noexcept { return {*this}; }
    void unhandled_exception() { state_->KeepError(std::current_exception()); }

    template <class U> ResultWait<U> await_transform(Task<U> task) {
        return {{*this, std::move(task.state_)}};
    }
    OutcomeWait await_transform(Outcome outcome) { return {{*this, std::move(outcome.task.state_)}}; }
    TaskWait await_transform(OnMainThread) { return {*this, nullptr}; }
    WorkerWait await_transform(OnWorker) { return {*this}; }
};

template <class T> class TaskPromise : public TaskPromiseBase<T> {
public:
    using TaskPromiseBase<T>::TaskPromiseBase;

    template <class Value = T> void return_value(Value&& value) {
        static_cast<TaskResult<T>&>(*this->state_).value.emplace(std::forward<Value>(value));
    }
};

template <> class TaskPromise<void> : public TaskPromiseBase<void> {
public:
    using TaskPromiseBase<void>::TaskPromiseBase;

    void return_void() const {}
};

// What is not a value may be gone after the first wait. Here the compiler shows the parameters as they
// were declared, so such coroutines can be refused.

// The class of a lambda is the only one that is still incomplete when its function is compiled.
template <class Object> constexpr bool IsLambda = !requires { sizeof(Object); };

template <class Parameter>
constexpr bool MayDangle = std::is_reference_v<Parameter> || std::is_same_v<Parameter, std::string_view>;

// The object itself comes as a reference, and ends the coroutine with its own life.
template <class First> constexpr bool FirstMayDangle() {
    if constexpr (IsLambda<std::remove_reference_t<First>>)
        return false; // refused for what it is
    else
        return MayDangle<First> && !std::is_convertible_v<First, const CancellationToken&>;
}

template <class T, class First, class... Others> struct std::coroutine_traits<Task<T>, First, Others...> {
    static_assert(!IsLambda<std::remove_reference_t<First>>,
        "A lambda cannot be a coroutine, for its captures may go before it ends: let it call a function.");
    static_assert(!FirstMayDangle<First>(),
        "Take parameters by value. A class with coroutines converts to the CancellationToken of its "
        "Lifetime.");
    static_assert(
        !(MayDangle<Others> || ...), "Take parameters by value, scene objects and components as Ref.");

    using promise_type = TaskPromise<T>;
};
