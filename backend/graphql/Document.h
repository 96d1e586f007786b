#pragma once

#include "engine/storage/Json.h"

#include <string>
#include <string_view>

enum class OperationKind { Query, Mutation };

// The text that asks for one operation.
class Document {
public:
    explicit Document(std::string text);

    const std::string body;
    const std::string hash; // its MD5 digest, under which a server may know it

    OperationKind kind() const {
        return body.starts_with("query ") ? OperationKind::Query : OperationKind::Mutation;
    }

    // That of the operation, the second word of the text.
    std::string_view name() const {
        const std::size_t start = body.find(' ') + 1;
        return std::string_view(body).substr(start, body.find_first_of(" (", start) - start);
    }

    // What is sent. An operation without variables has no member for them.
    std::string MakeRequest(const Json& variables) const;
};
