#include "engine/net/HttpTransfer.h"

#include "engine/core/RealTimeLimits.h"
#include "engine/storage/NewFile.h"

#include <fmt/format.h>

// Servers on this machine are never behind the network's proxy.
static std::string HostsWithoutProxy() {
    const char* others = std::getenv("no_proxy");
    return fmt::format("localhost,127.0.0.1,::1,{}", others ? others : "");
}

HttpTransfer::HttpTransfer(const HttpRequest& request)
    : body_(request), handle_(curl_easy_init()), sizeLimit_(request.sizeLimit), saveTo_(request.saveTo) {
    curl_easy_setopt(handle_, CURLOPT_PRIVATE, this);
    curl_easy_setopt(handle_, CURLOPT_URL, request.address.c_str());
    curl_easy_setopt(handle_, CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
    curl_easy_setopt(handle_, CURLOPT_NOSIGNAL, 1L);
    SetUpBody(request.method);
    SetUpHeaders(request.headers);
    SetUpLimits(request);
    SetUpCallbacks();
}

HttpTransfer::~HttpTransfer() {
    curl_easy_cleanup(handle_);
    curl_slist_free_all(headers_);
}

void HttpTransfer::SetUpBody(const std::string& method) {
    if (method == "HEAD") {
        curl_easy_setopt(handle_, CURLOPT_NOBODY, 1L);
    } else if (!body_.IsEmpty() || method == "POST" || method == "PUT") {
        curl_easy_setopt(handle_, CURLOPT_POST, 1L);
        curl_easy_setopt(handle_, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body_.size()));
    }
    curl_easy_setopt(handle_, CURLOPT_CUSTOMREQUEST, method.c_str());
}

void HttpTransfer::SetUpHeaders(const std::vector<HttpHeader>& headers) {
    const auto add = [this](
                         const std::string& line) { headers_ = curl_slist_append(headers_, line.c_str()); };
    add("Expect:"); // do not ask whether the body may be sent
    add(body_.contentType().empty() ? "Content-Type:" : "Content-Type: " + body_.contentType());
    for (const HttpHeader& header : headers)
        add(header.value.empty() ? header.name + ";" : header.name + ": " + header.value);
    curl_easy_setopt(handle_, CURLOPT_HTTPHEADER, headers_);
}

void HttpTransfer::SetUpLimits(const HttpRequest& request) {
    curl_easy_setopt(handle_, CURLOPT_MAXFILESIZE_LARGE, static_cast<curl_off_t>(request.sizeLimit));
    if (!HasRealTimeLimits())
        return;
    curl_easy_setopt(handle_, CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeLimit * 1000));
    curl_easy_setopt(handle_, CURLOPT_CONNECTTIMEOUT, static_cast<long>(request.standstillLimit));
    curl_easy_setopt(handle_, CURLOPT_LOW_SPEED_TIME, static_cast<long>(request.standstillLimit));
    curl_easy_setopt(handle_, CURLOPT_LOW_SPEED_LIMIT, 1L); // byte per second
}

void HttpTransfer::SetUpCallbacks() {
    curl_easy_setopt(handle_, CURLOPT_READDATA, this);
    curl_easy_setopt(
        handle_, CURLOPT_READFUNCTION,
        +[](char* target, std::size_t, std::size_t size, HttpTransfer* transfer) {
            return transfer->Send({target, size});
        });

    curl_easy_setopt(handle_, CURLOPT_SEEKDATA, this);
    curl_easy_setopt(
        handle_, CURLOPT_SEEKFUNCTION, +[](HttpTransfer* transfer, curl_off_t position, int) {
            return transfer->Seek(static_cast<std::uint64_t>(position)) ? CURL_SEEKFUNC_OK
                                                                        : CURL_SEEKFUNC_FAIL;
        });

    curl_easy_setopt(handle_, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(
        handle_, CURLOPT_HEADERFUNCTION,
        +[](const char* line, std::size_t, std::size_t size, HttpTransfer* transfer) {
            transfer->ReceiveHeader({line, size});
            return size;
        });

    curl_easy_setopt(handle_, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(
        handle_, CURLOPT_WRITEFUNCTION,
        +[](const char* bytes, std::size_t, std::size_t size, HttpTransfer* transfer) {
            return transfer->Keep([&] { transfer->Receive({bytes, size}); }) ? size : 0;
        });

    curl_easy_setopt(handle_, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle_, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(
        handle_, CURLOPT_XFERINFOFUNCTION,
        +[](HttpTransfer* transfer, curl_off_t bytesToReceive, curl_off_t receivedBytes,
             curl_off_t bytesToSend, curl_off_t sentBytes) {
            transfer->sentBytes_ = sentBytes;
            transfer->bytesToSend_ = bytesToSend;
            transfer->receivedBytes_ = receivedBytes;
            transfer->bytesToReceive_ = bytesToReceive;
            return 0;
        });
}

template <class Call> bool HttpTransfer::Keep(Call&& call) {
    try {
        call();
        return true;
    } catch (...) {
        error_ = std::current_exception();
        return false;
    }
}

std::size_t HttpTransfer::Send(std::span<char> target) {
    std::size_t count = 0;
    return Keep([&] { count = body_.Read(target); }) ? count : CURL_READFUNC_ABORT;
}

bool HttpTransfer::Seek(std::uint64_t position) {
    return position == 0 && Keep([this] { body_.Restart(); });
}

void HttpTransfer::ReceiveHeader(std::string_view line) {
    while (line.ends_with('\r') || line.ends_with('\n'))
        line.remove_suffix(1);
    if (line.starts_with("HTTP/")) { // an interim answer may have come before
        response_ = {};
        return;
    }
    const std::size_t colon = line.find(':');
    if (colon == line.npos)
        return;
    const std::size_t value = line.find_first_not_of(" \t", colon + 1);
    response_.headers.push_back(
        {std::string(line.substr(0, colon)), value == line.npos ? "" : std::string(line.substr(value))});
}

void HttpTransfer::Receive(std::string_view bytes) {
    bodySize_ += bytes.size();
    if (bodySize_ > sizeLimit_)
        throw HttpFailure(HttpFailureReason::SizeLimit, "The answer is too large");
    if (GoesIntoFile())
        EnsureFile().Write(bytes);
    else
        response_.body += bytes;
}

bool HttpTransfer::GoesIntoFile() {
    long status = 0;
    curl_easy_getinfo(handle_, CURLINFO_RESPONSE_CODE, &status);
    response_.status = static_cast<int>(status);
    return saveTo_ && response_.HasSucceeded();
}

NewFile& HttpTransfer::EnsureFile() {
    if (!file_)
        file_ = std::make_unique<NewFile>(*saveTo_);
    return *file_;
}

static HttpFailureReason ReasonOf(CURLcode result) {
    switch (result) {
    case CURLE_COULDNT_RESOLVE_PROXY:
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_CONNECT:
        return HttpFailureReason::NoConnection;
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_PEER_FAILED_VERIFICATION:
        return HttpFailureReason::BadCertificate;
    case CURLE_OPERATION_TIMEDOUT:
        return HttpFailureReason::TimeLimit;
    case CURLE_FILESIZE_EXCEEDED:
        return HttpFailureReason::SizeLimit;
    default:
        return HttpFailureReason::BrokenOff;
    }
}

void HttpTransfer::End(CURLcode result) {
    if (result == CURLE_OK && GoesIntoFile())
        Keep([this] { EnsureFile(); }); // also for an empty answer
    else if (result != CURLE_OK && !error_)
        error_ = std::make_exception_ptr(HttpFailure(ReasonOf(result), curl_easy_strerror(result)));
    hasEnded_ = true;
}

HttpProgress HttpTransfer::progress() const {
    return {sentBytes_, bytesToSend_, receivedBytes_, bytesToReceive_};
}

HttpResponse HttpTransfer::TakeResponse() {
    try {
        if (error_)
            std::rethrow_exception(error_);
        if (file_)
            file_->Finish();
    } catch (const HttpFailure&) {
        throw;
    } catch (const std::exception& error) {
        throw HttpFailure(HttpFailureReason::File, error.what());
    }
    return std::move(response_);
}
