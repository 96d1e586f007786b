#pragma once

#include "engine/storage/Json.h"

#include <string>
#include <string_view>

enum class OperationKind { Query, Mutation };

// The text that asks for one operation.
struct Document {
    std::string_view body;
    std::string_view hash = {}; // its MD5 digest, under which a server may know it

    constexpr OperationKind kind() const {
        return body.starts_with("query ") ? OperationKind::Query : OperationKind::Mutation;
    }

    // That of the operation, the second word of the text.
    constexpr std::string_view name() const {
        const std::size_t start = body.find(' ') + 1;
        return body.substr(start, body.find_first_of(" (", start) - start);
    }

    // What is sent. An operation without variables has no member for them.
    std::string MakeRequest(const Json& variables) const;
};
