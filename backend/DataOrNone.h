#pragma once

#include "backend/graphql/OperationResult.h"
#include "engine/async/Stream.h"
#include "engine/core/Log.h"

// For screens that can do without an answer. Why there is none is logged. Fails if nobody can be logged in.
template <class Result>
Task<std::shared_ptr<const Result>> DataOrNone(Stream<OperationResult<Result>> request) {
    const OperationResult<Result> answer = co_await First(request);
    if (!answer.data)
        RunGuarded([&] { answer.ThrowIfErrors(); });
    co_return answer.data;
}
