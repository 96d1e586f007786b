#pragma once

#include "engine/net/Http.h"

#include <span>

// What a request sends, as one stream of bytes: texts and files, one after the other.
class HttpBody {
public:
    HttpBody(const HttpRequest& request);

    bool IsEmpty() const { return pieces_.empty(); }
    std::uint64_t size() const { return size_; }
    const std::string& contentType() const { return contentType_; } // empty unless the body has its own

    // How many bytes came; none at the end. Throws if a file cannot be read to its end.
    std::size_t Read(std::span<char> target);

    // The connection may be lost before the server has answered anything: then all is sent again.
    void Restart();

private:
    void Add(HttpContent content);
    void AddForm(const HttpForm& form);

    std::vector<HttpContent> pieces_;
    std::uint64_t size_ = 0;
    std::string contentType_;

    std::size_t currentPiece_ = 0;
    std::uint64_t positionInPiece_ = 0;
};
