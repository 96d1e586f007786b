/*
 * Turns the "errors" list of an answer into ClientError values and joins them into the text of a
 * ClientException. That text also carries the refusal found in an answer body kept in the
 * extensions.
 */
#include "backend/graphql/ClientError.h"

Json AnswerOf(const ClientError& error) {
    const Json* body = FindMember(error.extensions, "body");
    // The body is a string that itself holds JSON, hence the parsing; without such a string the
    // result is a null Json.
    return body && body->is_string() ? ParseJson(ReadJson<std::string>(*body)) : Json();
}

// For a body of {"code":209,"error":"Invalid session token"} this gives ": Invalid session token",
// to follow the message.
static std::string RefusalIn(const ClientError& error) {
    const Json answer = AnswerOf(error);
    const Json* refusal = FindMember(answer, "error");
    return refusal && refusal->is_string() ? ": " + ReadJson<std::string>(*refusal) : "";
}

static std::string JoinMessages(const std::vector<ClientError>& errors) {
    std::string text;
    for (const ClientError& error : errors)
        text += (text.empty() ? "" : "\n") + error.message + RefusalIn(error);
    return text;
}

// The base class is initialised first, so the messages are joined before the list is moved away.
ClientException::ClientException(std::vector<ClientError> ofErrors)
    : runtime_error(JoinMessages(ofErrors)), errors(std::move(ofErrors)) {}

static ClientError ParseClientError(const Json& json) {
    ClientError error {.message = ReadMember<std::string>(json, "message")};
    const auto copy = [&json](std::string_view name) {
        const Json* member = FindMember(json, name);
        return member ? *member : Json();
    };
    error.path = copy("path");
    error.locations = copy("locations");
    error.extensions = copy("extensions");
    // A code may come as a number: 209 becomes "209".
    if (const Json* code = FindMember(error.extensions, "code"))
        error.code = code->is_string() ? ReadJson<std::string>(*code) : WriteJson(*code);
    return error;
}

std::vector<ClientError> ParseClientErrors(const Json& json) {
    if (!json.is_array())
        throw JsonError("The errors of the answer are no list");
    std::vector<ClientError> errors;
    for (const Json& error : json)
        errors.push_back(ParseClientError(error));
    return errors;
}
