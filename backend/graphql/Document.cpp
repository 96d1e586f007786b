/*
 * Hashes the text of an operation and writes the JSON of its request.
 */
#include "backend/graphql/Document.h"

#include <fmt/format.h>

extern "C" {
#include <libavutil/md5.h>
}

static std::string Md5(std::string_view text) {
    std::array<std::uint8_t, 16> digest;
    av_md5_sum(digest.data(), reinterpret_cast<const std::uint8_t*>(text.data()), text.size());
    // Two hex digits for each of the 16 bytes give 32 characters.
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

// body must stay declared before hash, which is computed from it.
Document::Document(std::string text) : body(std::move(text)), hash(Md5(body)) {}

std::string Document::MakeRequest(const Json& variables) const {
    Json request {{"query", body}, {"operationName", name()}};
    if (!variables.empty())
        request["variables"] = variables;
    return WriteJson(request);
}
