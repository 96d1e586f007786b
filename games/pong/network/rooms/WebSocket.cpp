/*
 * Speaks WebSocket on a thread of its own: curl makes the connection, Greet sends the HTTP upgrade
 * by hand, and wslay packs and unpacks the frames. Run goes through Connect, Greet and Exchange; a
 * failure in them is thrown and reaches the listener as onEnd, unless Close has been called. Other
 * threads only add to `outgoing` under the mutex, set isEnding and wake the poll. The listener is
 * called on the socket's thread.
 */
#include "games/pong/network/rooms/WebSocket.h"

#include "engine/core/RealTimeLimits.h"
#include "engine/text/Encoding.h"

#include <curl/curl.h>
#include <sys/random.h>
#include <wslay/wslay.h>
extern "C" {
#include <libavutil/mem.h>
#include <libavutil/sha.h>
}

#include <algorithm>
#include <array>
#include <atomic>
#include <mutex>
#include <span>
#include <stdexcept>
#include <thread>
#include <utility>

namespace VidirIror {

using SteadyClock = std::chrono::steady_clock;

template <auto Free> struct FreeWith {
    void operator()(auto* thing) const { Free(thing); }
};

template <class Thing, auto Free> using Owned = std::unique_ptr<Thing, FreeWith<Free>>;

static void Check(bool isGood, const char* whatFailed) {
    if (!isGood)
        throw std::runtime_error(whatFailed);
}

static std::string Base64(std::span<const std::uint8_t> bytes) {
    return ToBase64({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

// By this a server shows that it has understood the greeting.
static std::string ProofFor(const std::string& key) {
    // RFC 6455 fixes this text. The key goes in as its Base64 characters, not as the bytes behind
    // them.
    const std::string text = key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    const Owned<AVSHA, av_free> sha(av_sha_alloc());
    std::array<std::uint8_t, 20> digest;
    av_sha_init(sha.get(), 160);
    av_sha_update(sha.get(), reinterpret_cast<const std::uint8_t*>(text.data()), text.size());
    av_sha_final(sha.get(), digest.data());
    return Base64(digest);
}

static std::string PartOf(CURLU* address, CURLUPart which, const std::string& prefix = "") {
    // Stays null if the address lacks the part, and then the prefix is dropped too: no port, no
    // ":".
    char* text = nullptr;
    curl_url_get(address, which, &text, 0);
    const Owned<char, curl_free> owner(text);
    return text ? prefix + text : "";
}

struct WebSocket::State {
    std::string address;
    std::vector<std::string> headers;
    Listener listener;

    // Declared before `connection`, so it is cleaned up after it.
    Owned<CURLM, curl_multi_cleanup> multi {curl_multi_init()};
    Owned<CURL, curl_easy_cleanup> connection {curl_easy_init()};
    Owned<wslay_event_context, wslay_event_context_free> frames {};
    std::vector<std::string> arrived {};
    // Counts from the creation, so that connecting and greeting fall under longestSilence as well.
    SteadyClock::time_point lastHeard = SteadyClock::now();

    std::mutex mutex {};
    std::vector<std::string> outgoing {};
    std::atomic<bool> isEnding = false;
    std::thread thread {};

    void Run() {
        try {
            Connect();
            Greet();
            Exchange();
        } catch (const std::exception& error) {
            // After Close the failure is just the way out of Wait, and nobody wants to hear of it.
            if (!isEnding)
                listener.onEnd(error.what());
        }
        curl_multi_remove_handle(multi.get(), connection.get());
    }

    void Connect() {
        curl_easy_setopt(connection.get(), CURLOPT_URL, address.c_str());
        curl_easy_setopt(connection.get(), CURLOPT_PROTOCOLS_STR, "http,https");
        // Curl stops once the connection stands, with proxy and TLS done, and leaves the bytes to
        // curl_easy_send and curl_easy_recv.
        curl_easy_setopt(connection.get(), CURLOPT_CONNECT_ONLY, 1L);
        curl_easy_setopt(connection.get(), CURLOPT_HTTP_VERSION, CURL_HTTP_VERSION_1_1); // or TLS agrees on 2
        curl_easy_setopt(connection.get(), CURLOPT_HTTPPROXYTUNNEL, 1L);
        // Without this curl may use signals for its timeouts, which doesn't go with threads.
        curl_easy_setopt(connection.get(), CURLOPT_NOSIGNAL, 1L);
        curl_multi_add_handle(multi.get(), connection.get());
        int count = 0;
        for (curl_multi_perform(multi.get(), &count); count > 0; curl_multi_perform(multi.get(), &count))
            Wait(0);
        // No transfer is running any more, so the only one has left its result here.
        const CURLMsg* end = curl_multi_info_read(multi.get(), &count);
        Check(end->data.result == CURLE_OK, curl_easy_strerror(end->data.result));
    }

    void Greet() {
        std::array<std::uint8_t, 16> random;
        getrandom(random.data(), random.size(), 0);
        const std::string key = Base64(random);

        const Owned<CURLU, curl_url_cleanup> parts(curl_url());
        curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), 0);
        std::string request = "GET " + PartOf(parts.get(), CURLUPART_PATH)
            + PartOf(parts.get(), CURLUPART_QUERY, "?") + " HTTP/1.1\r\nHost: "
            + PartOf(parts.get(), CURLUPART_HOST) + PartOf(parts.get(), CURLUPART_PORT, ":")
            + "\r\nConnection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Version: 13\r\n"
            + "Sec-WebSocket-Key: " + key + "\r\n";
        for (const std::string& header : headers)
            request += header + "\r\n";
        request += "\r\n";
        // Write may take only a part, or nothing; what it took is cut off the front, and the rest
        // waits until the socket has space.
        while (!request.erase(0, Write(request.data(), request.size())).empty())
            Wait(CURL_WAIT_POLLOUT);

        // Byte by byte, since the first message may follow at once.
        std::string answer;
        // The limit ends the loop for a server whose header never does.
        while (!answer.ends_with("\r\n\r\n") && answer.size() < longestMessage) {
            if (char letter; Read(&letter, 1))
                answer += letter;
            else
                Wait(CURL_WAIT_POLLIN);
        }
        Check(answer.starts_with("HTTP/1.1 101") && answer.find(ProofFor(key)) != std::string::npos,
            "The server has refused the connection");
    }

    void Exchange() {
        StartFrames();
        while (true) {
            // TLS may hold more than the socket tells of; wslay reads until nothing is left.
            const bool isOpen = wslay_event_recv(frames.get()) == 0 && wslay_event_want_read(frames.get());
            // Before the check, so that what came ahead of the end still arrives; and outside of
            // wslay's callbacks, so that the listener's exceptions don't pass through C.
            for (const std::string& message : arrived)
                listener.onMessage(message);
            arrived.clear();
            Check(isOpen, "The connection has ended");

            // Read before the messages are taken: if it is set, all that was sent before Close is
            // already in `outgoing` and goes out in this round. Read afterwards, it could miss a
            // message sent in between.
            const bool isLastRound = isEnding;
            for (const std::string& bytes : TakeOutgoing()) {
                const wslay_event_msg message {
                    WSLAY_BINARY_FRAME, reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()};
                wslay_event_queue_msg(frames.get(), &message);
            }
            Check(wslay_event_send(frames.get()) == 0, "The connection has ended");
            // What the server doesn't take piles up in wslay; at 1,048,576 bytes the connection is
            // given up.
            Check(wslay_event_get_queued_msg_length(frames.get()) < 1 << 20, "The server takes nothing");
            if (isLastRound)
                return;
            if (!isEnding)
                Poll(CURL_WAIT_POLLIN | (wslay_event_want_write(frames.get()) ? CURL_WAIT_POLLOUT : 0));
        }
    }

    // wslay is C: it learns of a failure by a number.
    ssize_t ForFrames(auto transfer) {
        try {
            // Zero bytes mean "later", which wslay must hear as WOULDBLOCK; an exception becomes a
            // failure, on which Exchange ends the connection.
            if (const std::size_t count = transfer())
                return ssize_t(count);
            wslay_event_set_error(frames.get(), WSLAY_ERR_WOULDBLOCK);
        } catch (const std::runtime_error&) {
            wslay_event_set_error(frames.get(), WSLAY_ERR_CALLBACK_FAILURE);
        }
        return -1;
    }

    void StartFrames() {
        wslay_event_callbacks callbacks {};
        callbacks.recv_callback = [](auto, std::uint8_t* bytes, std::size_t size, int, void* user) {
            State& self = *static_cast<State*>(user);
            return self.ForFrames([&] {
                // One wslay_event_recv reads on while bytes keep coming, so `arrived` needs a
                // limit within the call. The listener gets "The connection has ended", since
                // ForFrames drops this text.
                Check(self.arrived.size() < 10'000, "The server floods");
                return self.Read(bytes, size);
            });
        };
        callbacks.send_callback = [](auto, const std::uint8_t* bytes, std::size_t size, int, void* user) {
            State& self = *static_cast<State*>(user);
            return self.ForFrames([&] { return self.Write(bytes, size); });
        };
        // RFC 6455 demands that a client mask each frame with a fresh, unpredictable key.
        callbacks.genmask_callback = [](auto, std::uint8_t* bytes, std::size_t size, void*) {
            return getrandom(bytes, size, 0) < 0 ? -1 : 0;
        };
        // Called with whole messages, as wslay joins the fragments; it also answers pings by
        // itself.
        callbacks.on_msg_recv_callback = [](auto, const wslay_event_on_msg_recv_arg* frame, void* user) {
            if (frame->opcode == WSLAY_BINARY_FRAME)
                static_cast<State*>(user)->arrived.emplace_back(frame->msg, frame->msg + frame->msg_length);
        };
        wslay_event_context_ptr context = nullptr;
        Check(wslay_event_context_client_init(&context, &callbacks, this) == 0, "No memory");
        frames.reset(context);
        wslay_event_config_set_max_recv_msg_length(context, longestMessage);
    }

    std::vector<std::string> TakeOutgoing() {
        std::lock_guard lock(mutex);
        // The lock lasts only for the swap, so Send never waits for the network.
        return std::exchange(outgoing, {});
    }

    // Both give 0 if there is nothing to do for now.
    std::size_t Read(void* bytes, std::size_t size) {
        std::size_t count = 0;
        const CURLcode result = curl_easy_recv(connection.get(), bytes, size, &count);
        // At the end of a connection curl reports success with zero bytes, so the count decides
        // and not the result alone.
        Check(count > 0 || result == CURLE_AGAIN, "The connection has ended");
        if (count > 0)
            lastHeard = SteadyClock::now();
        return count;
    }

    std::size_t Write(const void* bytes, std::size_t size) {
        std::size_t count = 0;
        const CURLcode result = curl_easy_send(connection.get(), bytes, size, &count);
        Check(result == CURLE_OK || result == CURLE_AGAIN, "The connection has ended");
        return count;
    }

    // For Connect and Greet, which Close may break off. Exchange calls Poll instead, as it still
    // owes a last round of sending.
    void Wait(short events) {
        Check(!isEnding, "Not wanted any more");
        Poll(events);
    }

    void Poll(short events) {
        Check(
            !HasRealTimeLimits() || SteadyClock::now() - lastHeard < longestSilence, "The server is silent");
        // While curl connects, it watches its own socket and `events` is 0. Afterwards its
        // transfer is over, and the socket must be handed in.
        curl_waitfd socket {CURL_SOCKET_BAD, events, 0};
        if (events)
            curl_easy_getinfo(connection.get(), CURLINFO_ACTIVESOCKET, &socket.fd);
        // Returns after half a second at the latest, so that silence is noticed though nothing
        // happens; curl_multi_wakeup ends it sooner.
        curl_multi_poll(multi.get(), &socket, events ? 1 : 0, 500, nullptr);
    }
};

WebSocket::WebSocket(std::string address, std::vector<std::string> headers, Listener listener)
    : state_(new State {std::move(address), std::move(headers), std::move(listener)}) {
    // Only now, when the State is complete, since Run uses its members at once.
    state_->thread = std::thread(&State::Run, state_.get());
}

WebSocket::~WebSocket() { Close(); }

void WebSocket::Close() {
    // The destructor closes again, and a thread can be joined only once.
    if (state_->isEnding.exchange(true))
        return;
    curl_multi_wakeup(state_->multi.get());
    // Once this returns, the listener is not called any more. Thus Close must not be called from
    // the listener, where the thread would join itself.
    state_->thread.join();
}

void WebSocket::Send(std::string bytes) {
    if (state_->isEnding)
        return;
    {
        std::lock_guard lock(state_->mutex);
        state_->outgoing.push_back(std::move(bytes));
    }
    // After the message is in place, so that the woken thread finds it.
    curl_multi_wakeup(state_->multi.get());
}

} // namespace VidirIror
