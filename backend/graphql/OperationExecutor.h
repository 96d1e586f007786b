/*
 * Runs one operation: its JSON becomes a request, the answer is awaited, and reading and building
 * follow on a worker.
 */
#pragma once

#include "backend/graphql/Document.h"
#include "backend/graphql/GQLClient.h"
#include "backend/graphql/ResultBuilder.h"

// For the file of an operation, which ends with
//
//     template struct OperationExecutor<LogOutMutation>;

template <class Operation>
Task<OperationResult<typename Operation::Result>> OperationExecutor<Operation>::Execute(
    GQLClient client, Operation operation, CancellationToken token) {
    HttpRequest request = client.prepareRequest_(Operation::document.MakeRequest(ToJson(operation)));
    const HttpResult answer = co_await SendGraphQL(std::move(request), token);
    // Has to come before the line below, since parsing a large answer would otherwise hold up the
    // thread that resumes here.
    co_await OnWorker();
    co_return ResultBuilder<typename Operation::Result>(*client.entityStore_)
        .Build(TransportResponse::Read(answer));
}
