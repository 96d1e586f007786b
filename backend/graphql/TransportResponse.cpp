/*
 * Sends an operation and sorts what comes back: an HTTP failure becomes a value of HttpResult, and
 * Read turns that value into a JSON body, a failure, or both. A bad answer does not throw out of
 * Read; its exception is kept, and ErrorFor makes a client error of it later.
 */
#include "backend/graphql/TransportResponse.h"

#include "engine/storage/JsonRecord.h"

Task<HttpResult> SendGraphQL(HttpRequest request, CancellationToken token) {
    request.method = "POST";
    try {
        co_return co_await SendHttp(std::move(request), token);
    } catch (const HttpFailure&) {
        // Only HTTP failures become a value; a cancellation passes through to whoever awaits this.
        co_return std::current_exception();
    }
}

// An answer to an operation counts whatever the status is. If there is none, the status tells most.
static void ReadBody(const HttpResponse& response, Json& body) {
    try {
        body = ParseJson(response.body);
    } catch (const JsonError&) {
        // An HTML page with status 502 is thus reported by its status, while the same page with
        // status 200 is reported as unreadable JSON.
        response.ThrowUnlessSucceeded();
        throw;
    }
    if (!body.contains("data") && !body.contains("errors"))
        response.ThrowUnlessSucceeded();
    // A null body stands for no body at all, so an answer that is a literal null has to be
    // refused.
    if (body.is_null())
        throw JsonError("The answer is no object");
}

TransportResponse TransportResponse::Read(const HttpResult& result) {
    if (const std::exception_ptr* failure = std::get_if<std::exception_ptr>(&result))
        return {nullptr, *failure};
    TransportResponse response;
    try {
        ReadBody(std::get<HttpResponse>(result), response.body);
    } catch (...) {
        // The body stays if it could be parsed, so ErrorFor can still quote it.
        response.failure = std::current_exception();
    }
    return response;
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

static std::optional<std::string> UnreadableDateOf(const std::exception_ptr& exception) {
    try {
        std::rethrow_exception(exception);
    } catch (const UnreadableDate& date) {
        return date.text;
    } catch (...) {
        return std::nullopt;
    }
}

ClientError TransportResponse::ErrorFor(const std::exception_ptr& exception) const {
    ClientError error {.message = MessageOf(exception), .exception = exception};
    error.extensions["body"] = body.is_null() ? Json() : Json(WriteJson(body));
    if (const std::optional<std::string> date = UnreadableDateOf(exception))
        error.extensions["serializedValue"] = *date;
    return error;
}
