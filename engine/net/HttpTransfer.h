#pragma once

#include "engine/net/HttpBody.h"

#include <atomic>
#include <curl/curl.h>
#include <exception>

class NewFile;

// One request on its way. The main thread makes it and takes the answer when it has ended; in between it
// belongs to the network thread, where libcurl calls it for every piece that is sent or received.
class HttpTransfer {
public:
    explicit HttpTransfer(const HttpRequest& request);
    ~HttpTransfer();
    HttpTransfer(const HttpTransfer&) = delete;
    HttpTransfer& operator=(const HttpTransfer&) = delete;

    CURL* handle() const { return handle_; }
    void End(CURLcode result); // on the network thread

    bool HasEnded() const { return hasEnded_; }
    HttpProgress progress() const;

    // Once it has ended. Throws HttpFailure if there is no whole answer. Waits for the disk if the answer
    // is a file.
    HttpResponse TakeResponse();

private:
    void SetUpBody(const std::string& method);
    void SetUpHeaders(const std::vector<HttpHeader>& headers);
    void SetUpLimits(const HttpRequest& request);
    void SetUpCallbacks();

    std::size_t Send(std::span<char> target);
    bool Seek(std::uint64_t position);
    void ReceiveHeader(std::string_view line);
    void Receive(std::string_view bytes);
    bool GoesIntoFile();
    NewFile& EnsureFile();

    // Errors must not pass through the library: it is told to stop, and they are kept for the end.
    template <class Call> bool Keep(Call&& call);

    HttpBody body_; // first, for a file that cannot be read throws
    CURL* handle_;
    curl_slist* headers_ = nullptr;
    HttpResponse response_;
    std::uint64_t sizeLimit_;
    std::uint64_t bodySize_ = 0;
    std::optional<std::filesystem::path> saveTo_;
    std::unique_ptr<NewFile> file_;
    std::exception_ptr error_;

    std::atomic<std::uint64_t> sentBytes_ = 0;
    std::atomic<std::uint64_t> bytesToSend_ = 0;
    std::atomic<std::uint64_t> receivedBytes_ = 0;
    std::atomic<std::uint64_t> bytesToReceive_ = 0;
    std::atomic<bool> hasEnded_ = false;
};
