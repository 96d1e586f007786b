#include "engine/net/ServerProcess.h"

#include "engine/core/Environment.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <netinet/in.h>
#include <signal.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <system_error>
#include <utility>

static void Check(int error, const std::string& whatFailed) {
    if (error != 0)
        throw std::system_error(error, std::generic_category(), whatFailed);
}

static int Listen(ListenOn addresses, int& port) {
    const int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int yes = 1; // connections of an earlier server may linger
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);

    sockaddr_in address {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(addresses == ListenOn::Loopback ? INADDR_LOOPBACK : INADDR_ANY);
    address.sin_port = htons(std::uint16_t(port));
    auto* const plainAddress = reinterpret_cast<sockaddr*>(&address);
    socklen_t length = sizeof address;
    if (bind(socket, plainAddress, length) != 0 || listen(socket, SOMAXCONN) != 0
        || getsockname(socket, plainAddress, &length) != 0) {
        const int error = errno;
        close(socket);
        Check(error, fmt::format("Cannot listen on port {}", port));
    }
    port = ntohs(address.sin_port);
    return socket;
}

ServerProcess::ServerProcess(const ServerOptions& options) : port_(options.port) {
    const int socket = Listen(options.addresses, port_);
    int pipe[2];
    Check(pipe2(pipe, O_CLOEXEC) == 0 ? 0 : errno, "No pipe to the server");
    input_ = pipe[1];

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, pipe[0], 0);
    posix_spawn_file_actions_addopen(&files, 1, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_adddup2(&files, socket, 3);
    posix_spawn_file_actions_addclosefrom_np(
        &files, 4); // it may outlive this program, and must not hold its camera

    // Ctrl+C in the terminal is for this program. The server then has time for the last requests.
    posix_spawnattr_t ownGroup;
    posix_spawnattr_init(&ownGroup);
    posix_spawnattr_setflags(&ownGroup, POSIX_SPAWN_SETPGROUP);

    std::vector<std::string> command = {"env", fmt::format("PORT={}", port_), "SOCKET=3"};
    command.insert(command.end(), options.command.begin(), options.command.end());
    std::vector<char*> words;
    for (std::string& word : command)
        words.push_back(word.data());
    words.push_back(nullptr);
    const int error =
        posix_spawnp(&process_, words[0], &files, &ownGroup, words.data(), EnvironmentForOthers());

    posix_spawnattr_destroy(&ownGroup);
    posix_spawn_file_actions_destroy(&files);
    close(pipe[0]);
    close(socket);
    Check(error, "The server can't be started");
}

ServerProcess::~ServerProcess() {
    if (input_ < 0)
        return;
    close(input_);
    waitpid(process_, nullptr, WNOHANG); // if it has ended by itself
}

void ServerProcess::End() {
    if (input_ < 0)
        return;
    close(input_);
    input_ = -1;
    waitpid(process_, nullptr, 0);
}

void ServerProcess::Kill() {
    if (input_ >= 0)
        kill(-process_, SIGKILL);
    End();
}

std::string ServerProcess::address() const { return fmt::format("http://127.0.0.1:{}", port_); }
