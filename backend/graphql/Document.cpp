#include "backend/graphql/Document.h"

std::string Document::MakeRequest(const Json& variables) const {
    Json request {{"query", body}, {"operationName", name()}};
    if (!variables.empty())
        request["variables"] = variables;
    return WriteJson(request);
}
