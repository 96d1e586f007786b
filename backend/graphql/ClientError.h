#pragma once

#include "engine/storage/Json.h"

#include <exception>
#include <stdexcept>
#include <string>
#include <vector>

// Why an operation gave no data, or not all of it. The extensions may hold the whole answer, session
// token included: never log them.
struct ClientError {
    std::string message;
    std::string code;
    Json path;
    Json locations;
    std::exception_ptr
        exception; // what was thrown here, such as HttpStatusError; none if the backend reports
    Json extensions;
};

class ClientException : public std::runtime_error {
public:
    explicit ClientException(std::vector<ClientError> errors); // says why, a line for each

    const std::vector<ClientError> errors;
};

// The answer that the error is about, if it holds one. A request that is refused before it becomes an
// operation gets one such as {"code":209,"error":"Invalid session token"}.
Json AnswerOf(const ClientError& error);

// Those that the backend lists under "errors".
std::vector<ClientError> ParseClientErrors(const Json& json);
