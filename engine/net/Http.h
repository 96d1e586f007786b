#pragma once

#include "engine/async/Task.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class InputFile;

// Requests over HTTP. They run beside the main thread, several at once. An answer is an answer,
// whatever its status: call `ThrowUnlessSucceeded` where only success is of use. If no whole answer
// comes, the task fails with HttpFailure.
//
//     const HttpResponse answer = co_await SendHttp({.address = "https://example.com/figures.json"});

struct HttpHeader {
    std::string name;
    std::string value;
};

// A text or any bytes from memory, or a file that is read while it is sent.
using HttpContent = std::variant<std::string, std::shared_ptr<InputFile>>;

// One part of a "multipart/form-data" body.
struct HttpFormPart {
    std::string name;
    HttpContent content = {};
    std::optional<std::string> fileName = {};
    std::optional<std::string> contentType = {};
};

using HttpForm = std::vector<HttpFormPart>; // sent in this order

struct HttpProgress {
    std::uint64_t sentBytes = 0;
    std::uint64_t bytesToSend = 0;
    std::uint64_t receivedBytes = 0;
    std::uint64_t bytesToReceive = 0; // 0 as long as the server has not told

    bool operator==(const HttpProgress&) const = default;
};

enum class HttpRedirects {
    Return, // the answer that names another address is handed to the caller
    Follow, // for GET and HEAD; the headers of the request are not shown to another host
};

struct HttpRequest {
    std::string method = "GET";
    std::string address = {};
    std::vector<HttpHeader> headers = {};
    std::variant<std::monostate, HttpContent, HttpForm> body = {};

    HttpRedirects redirects = HttpRedirects::Return;

    // In real seconds; 0 means no limit. A large file needs time, but should not stand still.
    double timeLimit = 60;
    int standstillLimit = 30;
    std::uint64_t sizeLimit = 64 << 20; // of the answer's body, in bytes

    // Where the body of a successful answer goes in place of the memory. The file appears once it is
    // complete, and replaces an older one.
    std::optional<std::filesystem::path> saveTo = {};

    std::function<void(const HttpProgress&)> onProgress = {}; // on the main thread
};

struct HttpResponse {
    int status = 0;
    std::vector<HttpHeader> headers = {};
    std::string body = {};

    bool HasSucceeded() const { return status >= 200 && status < 300; }
    void ThrowUnlessSucceeded() const; // HttpStatusError

    // None if it is missing; the case of the name does not matter.
    std::optional<std::string> FindHeader(std::string_view name) const;
};

// Ends with the token: the connection is closed, and so are the files of the request.
Task<HttpResponse> SendHttp(HttpRequest request, CancellationToken token = {});

enum class HttpFailureReason {
    BadAddress,
    NoConnection,
    BadCertificate,
    TimeLimit,
    SizeLimit,
    BrokenOff, // the connection was lost, or what came is no whole answer
    File,      // one of the request's files could not be read or written
};

// There is no whole answer.
class HttpFailure : public std::runtime_error {
public:
    HttpFailure(HttpFailureReason reason, const std::string& message);

    const HttpFailureReason reason;
};

// The answer is there, but its status is not 200 to 299.
class HttpStatusError : public std::runtime_error {
public:
    explicit HttpStatusError(const HttpResponse& response);

    const int status;
    const std::string statusName; // such as "Not Found"
    const std::string body;
};

std::string PercentEncode(std::string_view text); // for one component of an address
