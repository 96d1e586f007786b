#pragma once

#include "backend/graphql/OperationResult.h"
#include "engine/async/Stream.h"
#include "engine/core/Log.h"

// For screens that can do without an answer. Why there is none is logged.
template <class Result>
Task<std::shared_ptr<const Result>> DataOrNone(Stream<OperationResult<Result>> request) {
    try {
        const OperationResult<Result> answer = co_await First(request);
        if (!answer.data)
            answer.ThrowIfErrors();
        co_return answer.data;
    } catch (const std::exception&) {
        LogError(std::current_exception());
    }
    co_return nullptr;
}
