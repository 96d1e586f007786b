#pragma once

#include "backend/graphql/ClientError.h"
#include "engine/net/Http.h"

// What came back from the backend, or why nothing did.
using HttpResult = std::variant<HttpResponse, std::exception_ptr>;

// Fails only if it is cancelled.
Task<HttpResult> SendGraphQL(HttpRequest request, CancellationToken token);

// The same as JSON. A large answer takes a while to read, so that is for workers.
struct TransportResponse {
    Json body; // null if there is none
    std::exception_ptr failure;

    static TransportResponse Read(const HttpResult& result);

    ClientError ErrorFor(const std::exception_ptr& exception) const;
};
