#include "engine/net/HttpThread.h"

#include "engine/net/HttpTransfer.h"

HttpThread::HttpThread() : transfers_(curl_multi_init()), thread_([this] { Run(); }) {}

HttpThread::~HttpThread() {
    Call([this] { isEnding_ = true; });
    thread_.join();
    for (const std::shared_ptr<HttpTransfer>& transfer : running_)
        curl_multi_remove_handle(transfers_, transfer->handle());
    curl_multi_cleanup(transfers_);
}

void HttpThread::Add(std::shared_ptr<HttpTransfer> transfer) {
    Call([this, transfer] {
        running_.push_back(transfer);
        curl_multi_add_handle(transfers_, transfer->handle());
    });
}

void HttpThread::Remove(std::shared_ptr<HttpTransfer> transfer) {
    Call([this, transfer] { Release(*transfer); });
}

void HttpThread::Call(std::function<void()> call) {
    {
        std::lock_guard lock(mutex_);
        calls_.push_back(std::move(call));
    }
    curl_multi_wakeup(transfers_);
}

void HttpThread::RunCalls() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(mutex_);
        calls.swap(calls_);
    }
    for (const std::function<void()>& call : calls)
        call();
}

void HttpThread::Run() {
    while (!isEnding_) {
        int runningCount = 0;
        curl_multi_perform(transfers_, &runningCount);
        EndTransfers();
        curl_multi_poll(transfers_, nullptr, 0, 1000, nullptr);
        RunCalls();
    }
}

void HttpThread::EndTransfers() {
    int remaining = 0;
    while (const CURLMsg* message = curl_multi_info_read(transfers_, &remaining)) {
        const CURLcode result = message->data.result;
        HttpTransfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        const std::shared_ptr<HttpTransfer> released = Release(*transfer);
        released->End(result);
    }
}

std::shared_ptr<HttpTransfer> HttpThread::Release(const HttpTransfer& transfer) {
    const auto place = std::find_if(
        running_.begin(), running_.end(), [&](const auto& running) { return running.get() == &transfer; });
    if (place == running_.end())
        return nullptr;
    const std::shared_ptr<HttpTransfer> released = std::move(*place);
    running_.erase(place);
    curl_multi_remove_handle(transfers_, released->handle());
    return released;
}
