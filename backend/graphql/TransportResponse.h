#pragma once

#include "backend/graphql/ClientError.h"
#include "engine/net/Http.h"

// What came back from the backend, or why nothing of use did.
struct TransportResponse {
    Json body; // null if there is none
    std::exception_ptr failure;

    ClientError ErrorFor(const std::exception_ptr& exception) const;
};

// Fails only if it is cancelled.
Task<TransportResponse> SendGraphQL(HttpRequest request, CancellationToken token);
