#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <functional>
#include <limits>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <utility>
#include <vector>

// An HTTP server for tests, on this machine alone. The test writes every byte of its answers, so it can
// misbehave in any way.
//
//     TestServer server([](const TestServer::Request& request) {
//         return TestServer::Answer(200, "Hello " + request.path);
//     });
//     SendHttp({.address = server.address() + "/you"});

class TestServer {
public:
    struct Request {
        std::string method;
        std::string path;
        std::string headers; // as they came, one a line
        std::string body;
    };

    struct Reply {
        std::string bytes;
        bool staysOpen = false; // and silent, until the client or the server ends
    };

    // Runs on a thread of the server.
    using Handler = std::function<Reply(const Request&)>;

    explicit TestServer(Handler handler) : handler_(std::move(handler)) {
        sockaddr_in address {
            .sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof address;
        bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
        port_ = ntohs(address.sin_port);
        listen(listener_, 64);
        acceptThread_ = std::thread([this] { AcceptConnections(); });
    }

    ~TestServer() {
        isEnding_ = true;
        acceptThread_.join();
        for (std::thread& thread : connectionThreads_)
            thread.join();
        close(listener_);
    }

    std::string address() const { return "http://127.0.0.1:" + std::to_string(port_); }

    static Reply Answer(int status, const std::string& body, const std::string& moreHeaders = "") {
        return {"HTTP/1.1 " + std::to_string(status) + " Status\r\nConnection: close\r\nContent-Length: "
            + std::to_string(body.size()) + "\r\n" + moreHeaders + "\r\n" + body};
    }

    std::vector<Request> TakeRequests() {
        std::lock_guard lock(mutex_);
        return std::exchange(requests_, {});
    }

    // A request with a larger body loses its connection there.
    std::atomic<std::size_t> bodyLimit = std::numeric_limits<std::size_t>::max();

private:
    void AcceptConnections() {
        while (!isEnding_)
            if (WaitForInput(listener_))
                connectionThreads_.emplace_back([this, connection = accept(listener_, nullptr, nullptr)] {
                    Serve(connection);
                    close(connection);
                });
    }

    void Serve(int connection) {
        std::string received;
        while (received.find("\r\n\r\n") == received.npos)
            if (!Receive(connection, received))
                return;
        Request request = ReadHead(received);
        const std::size_t bodySize = ReadBodySize(request.headers);
        while (request.body.size() < bodySize)
            if (request.body.size() > bodyLimit || !Receive(connection, request.body))
                return;
        {
            std::lock_guard lock(mutex_);
            requests_.push_back(request);
        }
        const Reply reply = handler_(request);
        Send(connection, reply.bytes);
        for (std::string ignored; reply.staysOpen && Receive(connection, ignored);)
            ;
    }

    static Request ReadHead(const std::string& received) {
        const std::size_t afterMethod = received.find(' ');
        const std::size_t afterPath = received.find(' ', afterMethod + 1);
        const std::size_t headers = received.find("\r\n") + 2;
        const std::size_t end = received.find("\r\n\r\n");
        return {received.substr(0, afterMethod),
            received.substr(afterMethod + 1, afterPath - afterMethod - 1),
            received.substr(headers, end + 2 - headers), received.substr(end + 4)};
    }

    static std::size_t ReadBodySize(const std::string& headers) {
        static constexpr std::string_view name = "Content-Length: ";
        const std::size_t header = headers.find(name);
        return header == headers.npos ? 0 : std::stoull(headers.substr(header + name.size()));
    }

    // False when the client or the server ends.
    bool Receive(int connection, std::string& received) {
        while (!isEnding_)
            if (WaitForInput(connection)) {
                char buffer[65536];
                const ssize_t count = recv(connection, buffer, sizeof buffer, 0);
                received.append(buffer, count > 0 ? static_cast<std::size_t>(count) : 0);
                return count > 0;
            }
        return false;
    }

    static void Send(int connection, std::string_view bytes) {
        while (!bytes.empty()) {
            const ssize_t count = send(connection, bytes.data(), bytes.size(), MSG_NOSIGNAL);
            if (count <= 0)
                return;
            bytes.remove_prefix(static_cast<std::size_t>(count));
        }
    }

    static bool WaitForInput(int descriptor) {
        pollfd state {.fd = descriptor, .events = POLLIN, .revents = 0};
        return poll(&state, 1, 20) > 0;
    }

    Handler handler_;
    int listener_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    int port_ = 0;
    std::atomic<bool> isEnding_ = false;
    std::thread acceptThread_;
    std::vector<std::thread> connectionThreads_;

    std::mutex mutex_;
    std::vector<Request> requests_;
};
