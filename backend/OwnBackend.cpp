#include "backend/OwnBackend.h"

#include "engine/core/Assets.h"
#include "engine/net/Http.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <netinet/in.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

static void Check(bool isGood, const char* whatFailed) {
    if (!isGood)
        throw std::system_error(errno, std::generic_category(), whatFailed);
}

// A free port of this machine, on which requests can wait already.
static int Listen(int& port) {
    const int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    auto* const plainAddress = reinterpret_cast<sockaddr*>(&address);
    socklen_t length = sizeof address;
    Check(bind(socket, plainAddress, length) == 0 && listen(socket, SOMAXCONN) == 0
            && getsockname(socket, plainAddress, &length) == 0,
        "No port for the backend");
    port = ntohs(address.sin_port);
    return socket;
}

OwnBackend::OwnBackend(const std::filesystem::path& dataFolder, const std::string& staff) {
    const int socket = Listen(port_);
    int pipe[2];
    Check(pipe2(pipe, O_CLOEXEC) == 0, "No pipe to the backend");
    input_ = pipe[1];

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, pipe[0], 0);
    posix_spawn_file_actions_addopen(&files, 1, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_adddup2(&files, socket, 3);
    // Ctrl+C in the terminal is for the program. The backend then has time for the last requests.
    posix_spawnattr_t ownGroup;
    posix_spawnattr_init(&ownGroup);
    posix_spawnattr_setflags(&ownGroup, POSIX_SPAWN_SETPGROUP);

    const std::string program = ProjectFile("server/run"), folder = dataFolder,
                      port = fmt::format("PORT={}", port_);
    const std::string staffSetting = "STAFF=" + staff;
    const char* words[] = {"env", port.c_str(), "SOCKET=3", staffSetting.c_str(), program.c_str(),
        folder.empty() ? nullptr : folder.c_str(), nullptr};
    const int error =
        posix_spawnp(&process_, words[0], &files, &ownGroup, const_cast<char**>(words), environ);
    posix_spawnattr_destroy(&ownGroup);
    posix_spawn_file_actions_destroy(&files);
    close(pipe[0]);
    close(socket);
    errno = error;
    Check(error == 0, "The backend can't be started");
}

OwnBackend::~OwnBackend() {
    if (input_ >= 0)
        close(input_);
}

void OwnBackend::End() {
    close(std::exchange(input_, -1));
    waitpid(process_, nullptr, 0);
}

std::string OwnBackend::address() const { return fmt::format("http://127.0.0.1:{}", port_); }

Task<void> WaitForBackend(std::string address) {
    const HttpResponse response =
        co_await SendHttp({.address = address + "/parse/health", .timeLimit = 200, .standstillLimit = 200});
    response.ThrowUnlessSucceeded();
}
