#pragma once

#include "backend/graphql/ClientError.h"
#include "engine/net/Http.h"

// What came back from the backend, or why nothing of use did.
struct TransportResponse {
    Json body; // null if there is none
    std::exception_ptr failure;

    // The body counts whatever the status is, as long as it is an answer to an operation.
    static TransportResponse Read(const HttpResponse& response);

    ClientError ErrorFor(const std::exception_ptr& exception) const;
};
