#pragma once

#include "backend/graphql/Document.h"
#include "backend/graphql/GQLClient.h"
#include "backend/graphql/ResultBuilder.h"

// The definitions behind GQLClient::ExecuteAsync. They are compiled once for each operation, in the
// file of its document:
//
//     template class OperationExecutor<LogOutMutation>;

// The text of a request. An operation without variables has no member for them.
std::string WriteOperation(const Document& document, const Json& variables);

Task<TransportResponse> SendOperation(HttpRequest request, std::string text, CancellationToken token);

template <class Operation> class OperationExecutor {
public:
    using Result = OperationResult<typename Operation::Result>;

    static Task<Result> Execute(GQLClient client, Operation operation, CancellationToken token) {
        const TransportResponse response = co_await SendOperation(
            client.prepareRequest_(), WriteOperation(Operation::document, ToJson(operation)), token);
        co_await OnWorker();
        co_return ResultBuilder<typename Operation::Result>(*client.entityStore_).Build(response);
    }
};
