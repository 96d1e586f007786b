#pragma once

#include <string>
#include <vector>

enum class ListenOn { Loopback, AllAddresses };

struct ServerOptions {
    std::vector<std::string> command; // may begin with settings of its environment: "NAME=value"
    ListenOn addresses = ListenOn::Loopback;
    int port = 0; // 0 takes a free one
};

// Another program that answers on a port of this machine. The port is opened here and handed over as
// descriptor 3, with SOCKET=3 and PORT in the environment, so requests can wait in it from the first moment.
// The program is to end when its standard input does: that happens with this object, or with this process,
// however it may end.
class ServerProcess {
public:
    explicit ServerProcess(const ServerOptions& options); // std::system_error, also if the port is taken
    ~ServerProcess();
    ServerProcess(const ServerProcess&) = delete;
    ServerProcess& operator=(const ServerProcess&) = delete;

    void End(); // returns when it has ended
    void Kill();

    int port() const { return port_; }
    std::string address() const; // "http://127.0.0.1:40123"

private:
    int port_ = 0;
    int process_ = 0;
    int input_ = -1;
};
