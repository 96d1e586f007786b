/*
 * Turns a file and its name into the form in which GraphQL uploads travel: the mutation, a map and
 * the file itself.
 */
#include "backend/GraphQLCreateFileRequest.h"

#include "backend/GraphQLCodeGen.h"

#include <stdexcept>

HttpRequest GraphQLCreateFileRequest::ToHttpRequestMessage(HttpRequest request) const {
    if (!file || !filename)
        throw std::invalid_argument("No file or filename supplied");
    static constexpr const char* text = "text/plain; charset=utf-8";
    // The file is null in the variables; the map says that part "0" belongs at variables.file.
    const Json operations {
        {"query", GraphQLCodeGen::CreateFileGQL::document.body}, {"variables", {{"file", nullptr}}}};
    request.method = "POST";
    request.body = HttpForm {{.name = "operations", .content = WriteJson(operations), .contentType = text},
        {.name = "map", .content = R"({ "0": ["variables.file"] })", .contentType = text},
        {.name = "0", .content = file, .fileName = filename}};
    return request;
}
