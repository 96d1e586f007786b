/*
 * Writes an operation as JSON and posts it, giving back a response that holds either what was read
 * or the failure.
 */
#include "backend/graphql/OperationExecutor.h"

GQLClient::GQLClient(std::function<HttpRequest()> prepareRequest)
    : prepareRequest_(std::move(prepareRequest)) {}

std::string WriteOperation(const Document& document, const Json& variables) {
    Json request {{"query", document.body}, {"operationName", document.name()}};
    if (!variables.empty())
        request["variables"] = variables;
    return WriteJson(request);
}

Task<TransportResponse> SendOperation(HttpRequest request, std::string text, CancellationToken token) {
    request.method = "POST";
    // Added to the headers that the prepared request already has.
    request.headers.push_back({"Content-Type", "application/json"});
    request.body = HttpContent(std::move(text));
    TransportResponse response;
    try {
        const HttpResponse answer = co_await SendHttp(std::move(request), token);
        co_await OnWorker();
        response = TransportResponse::Read(answer);
    } catch (const HttpFailure&) {
        // An HttpFailure travels inside the response, so the caller has to look there; other
        // exceptions leave the coroutine as they are.
        response.failure = std::current_exception();
    }
    co_return response;
}
