#pragma once

#include <string_view>

enum class OperationKind { Query, Mutation };

// The text that asks for one operation, and the MD5 digest of it, under which servers may know it.
struct Document {
    std::string_view body;
    std::string_view hash;

    constexpr OperationKind kind() const {
        return body.starts_with("query ") ? OperationKind::Query : OperationKind::Mutation;
    }

    // That of the operation, the second word of the text.
    constexpr std::string_view name() const {
        const std::size_t start = body.find(' ') + 1;
        return body.substr(start, body.find_first_of(" (", start) - start);
    }
};
