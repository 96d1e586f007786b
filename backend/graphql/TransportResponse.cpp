#include "backend/graphql/TransportResponse.h"

// An answer to an operation counts whatever the status is. If there is none, the status tells most.
static void ReadBody(const HttpResponse& response, Json& body) {
    try {
        body = ParseJson(response.body);
    } catch (const JsonError&) {
        response.ThrowUnlessSucceeded();
        throw;
    }
    if (!body.contains("data") && !body.contains("errors"))
        response.ThrowUnlessSucceeded();
}

Task<TransportResponse> SendGraphQL(HttpRequest request, CancellationToken token) {
    TransportResponse response;
    request.method = "POST";
    try {
        const HttpResponse answer = co_await SendHttp(std::move(request), token);
        co_await OnWorker();
        ReadBody(answer, response.body);
    } catch (const std::runtime_error&) {
        response.failure = std::current_exception();
    }
    co_return response;
}

static std::string MessageOf(const std::exception_ptr& exception) {
    try {
        std::rethrow_exception(exception);
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "An error without a description";
    }
}

ClientError TransportResponse::ErrorFor(const std::exception_ptr& exception) const {
    // A request that is refused before it becomes an operation gets an answer such as
    // {"code":209,"error":"Invalid session token"}.
    const Json* refusal = FindMember(body, "error");
    ClientError error;
    error.message = refusal && refusal->is_string() ? ReadJson<std::string>(*refusal) : MessageOf(exception);
    error.exception = exception;
    error.extensions["body"] = body.is_null() ? Json() : Json(WriteJson(body));
    return error;
}
