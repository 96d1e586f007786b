#pragma once

#include <curl/curl.h>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

class HttpTransfer;

// Moves the bytes of all transfers, and keeps connections open for those that follow.
class HttpThread {
public:
    HttpThread();
    ~HttpThread();

    void Add(std::shared_ptr<HttpTransfer> transfer);
    void Remove(std::shared_ptr<HttpTransfer> transfer); // nothing if it has ended

private:
    void Call(std::function<void()> call);
    void RunCalls();
    void Run();
    void EndTransfers();
    std::shared_ptr<HttpTransfer> Release(const HttpTransfer& transfer); // none if it has ended

    CURLM* transfers_;
    std::vector<std::shared_ptr<HttpTransfer>> running_;

    std::mutex mutex_;
    std::vector<std::function<void()>> calls_;
    bool isEnding_ = false;
    std::thread thread_;
};
