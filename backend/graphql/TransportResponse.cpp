#include "backend/graphql/TransportResponse.h"

static void ExpectAnswer(const HttpResponse& response, const Json& body) {
    if (body.contains("data") || body.contains("errors"))
        return;
    response.ThrowUnlessSucceeded();
    if (!body.is_object())
        throw JsonError("The answer is not an object");
}

TransportResponse TransportResponse::Read(const HttpResponse& response) {
    TransportResponse result;
    try {
        try {
            result.body = ParseJson(response.body);
        } catch (const JsonError&) {
            response.ThrowUnlessSucceeded(); // then the status tells more
            throw;
        }
        ExpectAnswer(response, result.body);
    } catch (...) {
        result.failure = std::current_exception();
    }
    return result;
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
    // Refused before it could become an operation, a request gets an answer such as
    // {"code":209,"error":"Invalid session token"}.
    const Json* refusal = FindMember(body, "error");
    ClientError error;
    error.message = refusal && refusal->is_string() ? ReadJson<std::string>(*refusal) : MessageOf(exception);
    error.exception = exception;
    error.extensions["body"] = body.is_null() ? Json() : Json(WriteJson(body));
    return error;
}
