#pragma once

#include "backend/graphql/EntityStore.h"
#include "backend/graphql/OperationResult.h"
#include "engine/async/Stream.h"
#include "engine/net/Http.h"

template <class Operation> class OperationExecutor;

// Sends operations to the backend, keeps the entities of its answers, and gives typed results:
//
//     const auto result = co_await client.ExecuteAsync(GetGameSessionByLocalIdQuery {localId});
//
// An operation is a struct that holds its variables and names its document and its result. There is one
// header for each in backend/generated.
class GQLClient {
public:
    // `prepareRequest` gives the address and headers; it is asked for every request.
    explicit GQLClient(std::function<HttpRequest()> prepareRequest);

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
    template <class> friend class OperationExecutor;

    std::function<HttpRequest()> prepareRequest_;
    std::shared_ptr<EntityStore> entityStore_ = std::make_shared<EntityStore>();
};
