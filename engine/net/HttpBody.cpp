#include "engine/net/HttpBody.h"

#include "engine/storage/InputFile.h"

#include <cstring>
#include <fmt/format.h>
#include <random>

static std::uint64_t SizeOf(const HttpContent& content) {
    if (const std::string* text = std::get_if<std::string>(&content))
        return text->size();
    return std::get<std::shared_ptr<InputFile>>(content)->size();
}

// Quotes and line breaks would end the name, and what follows would count as a header.
static std::string EscapeName(std::string_view name) {
    std::string escaped;
    for (const char character : name)
        if (character == '"' || character == '\r' || character == '\n')
            escaped += fmt::format("%{:02X}", character);
        else
            escaped += character;
    return escaped;
}

static std::string MakeBoundary() {
    std::random_device device;
    return fmt::format("----{:08x}{:08x}{:08x}{:08x}", device(), device(), device(), device());
}

HttpBody::HttpBody(const HttpRequest& request) {
    if (const HttpContent* content = std::get_if<HttpContent>(&request.body))
        Add(*content);
    else if (const HttpForm* form = std::get_if<HttpForm>(&request.body))
        AddForm(*form);
    Restart();
}

void HttpBody::Add(HttpContent content) {
    size_ += SizeOf(content);
    pieces_.push_back(std::move(content));
}

void HttpBody::AddForm(const HttpForm& form) {
    const std::string boundary = MakeBoundary();
    contentType_ = "multipart/form-data; boundary=" + boundary;
    for (const HttpFormPart& part : form) {
        std::string header = fmt::format(
            "--{}\r\nContent-Disposition: form-data; name=\"{}\"", boundary, EscapeName(part.name));
        if (part.fileName)
            header += fmt::format("; filename=\"{}\"", EscapeName(*part.fileName));
        if (part.contentType)
            header += "\r\nContent-Type: " + EscapeName(*part.contentType);
        Add(header + "\r\n\r\n");
        Add(part.content);
        Add("\r\n");
    }
    Add(fmt::format("--{}--\r\n", boundary));
}

void HttpBody::Restart() {
    currentPiece_ = 0;
    positionInPiece_ = 0;
    for (const HttpContent& piece : pieces_)
        if (const std::shared_ptr<InputFile>* file = std::get_if<std::shared_ptr<InputFile>>(&piece))
            (*file)->MoveTo(0);
}

static std::size_t ReadPiece(const HttpContent& piece, std::uint64_t position, std::span<char> target) {
    if (const std::string* text = std::get_if<std::string>(&piece)) {
        std::memcpy(target.data(), text->data() + position, target.size());
        return target.size();
    }
    const std::size_t count = std::get<std::shared_ptr<InputFile>>(piece)->Read(target);
    if (count == 0)
        throw std::runtime_error("A file became shorter while it was sent");
    return count;
}

std::size_t HttpBody::Read(std::span<char> target) {
    while (currentPiece_ < pieces_.size()) {
        const HttpContent& piece = pieces_[currentPiece_];
        const std::uint64_t remaining = SizeOf(piece) - positionInPiece_;
        if (remaining > 0) {
            const std::size_t count = ReadPiece(
                piece, positionInPiece_, target.first(std::min<std::uint64_t>(remaining, target.size())));
            positionInPiece_ += count;
            return count;
        }
        ++currentPiece_;
        positionInPiece_ = 0;
    }
    return 0;
}
