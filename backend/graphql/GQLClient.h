#pragma once

#include "backend/graphql/EntityStore.h"
#include "backend/graphql/OperationResult.h"
#include "engine/async/Stream.h"
#include "engine/net/Http.h"

class GQLClient;

// Compiled once for each operation, in the file of its document.
template <class Operation> struct OperationExecutor {
    static Task<OperationResult<typename Operation::Result>> Execute(
        GQLClient client, Operation operation, CancellationToken token);
};

// Sends operations to the backend, keeps the entities of its answers, and gives typed results:
//
//     const auto result = co_await client.ExecuteAsync(GetGameSessionByLocalIdQuery {localId});
//
// An operation is a struct that holds its variables and names its document and its result. There is one
// header for each in backend/generated.
class GQLClient {
public:
    // `prepareRequest` makes an HTTP request with address, headers and this body. It is asked every time.
    explicit GQLClient(std::function<HttpRequest(std::string)> prepareRequest)
        : prepareRequest_(std::move(prepareRequest)) {}

    template <class Operation>
    Task<OperationResult<typename Operation::Result>> ExecuteAsync(
        Operation operation, CancellationToken token = {}) const {
        return OperationExecutor<Operation>::Execute(*this, std::move(operation), std::move(token));
    }

    // Sends the operation once for every subscription.
    template <class Operation>
    Stream<OperationResult<typename Operation::Result>> Watch(Operation operation) const {
        return Stream<OperationResult<typename Operation::Result>>::FromTask(
            [client = *this, operation] { return client.ExecuteAsync(operation); });
    }

private:
    template <class> friend struct OperationExecutor;

    std::function<HttpRequest(std::string)> prepareRequest_;
    std::shared_ptr<EntityStore> entityStore_ = std::make_shared<EntityStore>();
};
