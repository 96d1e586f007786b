#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace VidirIror {

// Binary messages to and from a server. libcurl makes the connection, with the same certificates and
// proxies as for all other requests, and wslay the frames. That is done on a thread of its own, so that
// the server's pings are answered while the main thread loads a scene.
class WebSocket {
public:
    // Called on the socket's thread, and not after it is closed.
    struct Listener {
        std::function<void(std::string_view bytes)> onMessage; // what it throws ends the connection
        std::function<void(const std::string& reason)> onEnd;  // once
    };

    static constexpr std::size_t longestMessage = 8192;
    static constexpr std::chrono::seconds longestSilence {6};

    // The address begins with http or https. A header is a line such as "Name: value".
    WebSocket(std::string address, std::vector<std::string> headers, Listener listener);
    ~WebSocket();

    void Close(); // what was sent still goes out, if it can at once

    void Send(std::string bytes); // from any thread, also before the connection stands

private:
    struct State;
    std::unique_ptr<State> state_;
};

} // namespace VidirIror
