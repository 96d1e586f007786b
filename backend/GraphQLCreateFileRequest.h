#pragma once

#include "engine/net/Http.h"

// Stores a file at the backend. GraphQL sends files in a form that says which variable each of them is.
struct GraphQLCreateFileRequest {
    std::shared_ptr<InputFile> file;
    std::optional<std::string> filename; // under which the backend stores it

    // The request with this as its body. Throws if there is no file, or no name.
    HttpRequest ToHttpRequestMessage(HttpRequest request) const;
};
