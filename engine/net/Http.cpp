#include "engine/net/Http.h"

#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/net/HttpAddress.h"
#include "engine/net/HttpThread.h"
#include "engine/net/HttpTransfer.h"

#include <fmt/format.h>

namespace {

// On its way as long as this lives. A cancelled coroutine drops it, and one that saves a file does so on a
// worker.
class RunningTransfer {
public:
    explicit RunningTransfer(const HttpRequest& request)
        : thread_(World::Current().services.Get<HttpThread>()),
          transfer_(std::make_shared<HttpTransfer>(request)) {
        thread_.Add(transfer_);
    }
    ~RunningTransfer() { thread_.Remove(transfer_); }
    RunningTransfer(const RunningTransfer&) = delete;
    RunningTransfer& operator=(const RunningTransfer&) = delete;

    HttpTransfer* operator->() const { return transfer_.get(); }

private:
    HttpThread& thread_;
    std::shared_ptr<HttpTransfer> transfer_;
};

} // namespace

static void RefuseOtherProtocols(const std::string& address) {
    const std::string origin = OriginOf(address);
    if (!origin.starts_with("http://") && !origin.starts_with("https://"))
        throw HttpFailure(HttpFailureReason::BadAddress, "This is not the address of a web server");
}

static void RefuseLineBreaks(const HttpRequest& request) {
    const auto refuse = [](std::string_view text) {
        if (text.find_first_of(std::string_view("\r\n\0", 3)) != text.npos)
            throw std::invalid_argument("A request header must not contain a line break");
    };
    refuse(request.method);
    for (const HttpHeader& header : request.headers) {
        refuse(header.name);
        refuse(header.value);
    }
}

static void ReportProgress(const HttpRequest& request, const HttpProgress& progress, HttpProgress& reported) {
    if (!request.onProgress || progress == reported)
        return;
    reported = progress;
    RunGuarded([&] { request.onProgress(progress); });
}

static Task<HttpResponse> SendOnce(HttpRequest request, CancellationToken) {
    const RunningTransfer transfer(request);
    HttpProgress reported;
    for (bool hasEnded = false; !hasEnded;) {
        co_await NextFrame();
        hasEnded = transfer->HasEnded();
        ReportProgress(request, transfer->progress(), reported);
    }
    if (request.saveTo)
        co_await OnWorker(); // the disk takes its time
    co_return transfer->TakeResponse();
}

// None if the answer is for the caller.
static std::optional<std::string> FindNextAddress(const HttpRequest& request, const HttpResponse& response) {
    static constexpr int redirects[] = {301, 302, 303, 307, 308};
    const std::optional<std::string> location = response.FindHeader("Location");
    if (request.redirects != HttpRedirects::Follow || (request.method != "GET" && request.method != "HEAD")
        || !location
        || std::find(std::begin(redirects), std::end(redirects), response.status) == std::end(redirects))
        return {};
    return ResolveAddress(request.address, *location);
}

static void GoTo(HttpRequest& request, const std::string& address) {
    RefuseOtherProtocols(address);
    if (request.address.starts_with("https:") && !address.starts_with("https:"))
        throw HttpFailure(HttpFailureReason::BadAddress, "The server leads to an address without protection");
    if (OriginOf(address) != OriginOf(request.address))
        request.headers.clear();
    request.address = address;
}

Task<HttpResponse> SendHttp(HttpRequest request, CancellationToken token) {
    RefuseLineBreaks(request);
    RefuseOtherProtocols(request.address);
    for (int redirectsLeft = 10; redirectsLeft > 0; --redirectsLeft) {
        HttpResponse response = co_await SendOnce(request, token);
        const std::optional<std::string> nextAddress = FindNextAddress(request, response);
        if (!nextAddress)
            co_return response;
        GoTo(request, *nextAddress);
    }
    throw HttpFailure(HttpFailureReason::BadAddress, "The server leads from one address to another");
}

std::optional<std::string> HttpResponse::FindHeader(std::string_view name) const {
    const auto isSame = [&](const HttpHeader& header) {
        return header.name.size() == name.size()
            && strncasecmp(header.name.data(), name.data(), name.size()) == 0;
    };
    const auto header = std::find_if(headers.begin(), headers.end(), isSame);
    return header == headers.end() ? std::nullopt : std::optional(header->value);
}

void HttpResponse::ThrowUnlessSucceeded() const {
    if (!HasSucceeded())
        throw HttpStatusError(*this);
}

HttpFailure::HttpFailure(HttpFailureReason reasonOfFailure, const std::string& message)
    : std::runtime_error(message), reason(reasonOfFailure) {}

static std::string NameOfStatus(int status) {
    static const std::map<int, const char*> names = {
        {300, "Multiple Choices"},
        {301, "Moved Permanently"},
        {302, "Found"},
        {303, "See Other"},
        {304, "Not Modified"},
        {307, "Temporary Redirect"},
        {308, "Permanent Redirect"},
        {400, "Bad Request"},
        {401, "Unauthorized"},
        {403, "Forbidden"},
        {404, "Not Found"},
        {405, "Method Not Allowed"},
        {408, "Request Timeout"},
        {409, "Conflict"},
        {410, "Gone"},
        {413, "Content Too Large"},
        {415, "Unsupported Media Type"},
        {422, "Unprocessable Content"},
        {429, "Too Many Requests"},
        {500, "Internal Server Error"},
        {501, "Not Implemented"},
        {502, "Bad Gateway"},
        {503, "Service Unavailable"},
        {504, "Gateway Timeout"},
    };
    const auto name = names.find(status);
    return name == names.end() ? std::to_string(status) : name->second;
}

HttpStatusError::HttpStatusError(const HttpResponse& response)
    : std::runtime_error(fmt::format(
        "The server answered with status {} ({})", response.status, NameOfStatus(response.status))),
      status(response.status),
      statusName(NameOfStatus(response.status)),
      body(response.body) {}

std::string PercentEncode(std::string_view text) {
    if (text.empty()) // the library would look for a terminating zero
        return {};
    const std::unique_ptr<char, decltype(&curl_free)> encoded(
        curl_easy_escape(nullptr, text.data(), int(text.size())), curl_free);
    if (!encoded)
        throw std::bad_alloc();
    return encoded.get();
}
