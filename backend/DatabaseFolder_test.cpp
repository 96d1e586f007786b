/*
 * Checks that the backend, started on a spoiled database folder, still starts and changes nothing
 * outside its own folder. Each fault is set up first; then a child process shuts itself into a
 * namespace where the rest of the machine is read-only, and becomes the server. The parent waits
 * for the server's pid file, ends the server by closing its input, and compares the outside folder
 * with what it was. Where namespaces are not allowed, the child leaves with a special exit code
 * and the test is skipped.
 */
#include "engine/core/Assets.h"
#include "engine/storage/Files.h"
#include "engine/testing/TestFolder.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <sched.h>
#include <sys/mount.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <thread>

namespace fs = std::filesystem;

constexpr int noProtection = 77; // the exit code

// In a namespace of its own, this process sees a machine on which only that folder can be written. It keeps
// no special rights, even if root runs the test.
static void ProtectAllBut(const fs::path& folder) {
    // Both ids are read before unshare, because in the new namespace they have no meaning until
    // the maps below are written.
    const uid_t user = getuid();
    const gid_t group = getgid();
    const auto check = [](bool isDone) {
        if (!isDone)
            _exit(noProtection);
    };
    const auto write = [&](const char* file, const std::string& text) {
        std::ofstream stream(file);
        check(bool(stream << text << std::flush));
    };
    check(unshare(CLONE_NEWUSER | CLONE_NEWNS) == 0);
    // Linux lets a process without privileges write its gid_map only after setgroups is denied, so
    // this has to come first.
    write("/proc/self/setgroups", "deny");
    // The line gives the id inside, the id outside and the count: user 1000 in the namespace is
    // the real user, and no other id is mapped.
    write("/proc/self/uid_map", fmt::format("1000 {} 1", user));
    write("/proc/self/gid_map", fmt::format("1000 {} 1", group));

    mount_attr readOnly {
        .attr_set = MOUNT_ATTR_RDONLY, .attr_clr = 0, .propagation = MS_PRIVATE, .userns_fd = 0};
    mount_attr writable {.attr_set = 0, .attr_clr = MOUNT_ATTR_RDONLY, .propagation = 0, .userns_fd = 0};
    // Bound onto itself, the folder becomes a mount of its own with its own read-only flag. The
    // next call makes all mounts read-only, this one included, and private, so that changes do not
    // spread to the machine; only then is the folder opened again. In the other order it would end
    // up read-only.
    check(mount(folder.c_str(), folder.c_str(), nullptr, MS_BIND, nullptr) == 0);
    check(mount_setattr(AT_FDCWD, "/", AT_RECURSIVE, &readOnly, sizeof readOnly) == 0);
    check(mount_setattr(AT_FDCWD, folder.c_str(), 0, &writable, sizeof writable) == 0);
    check(mount("tmpfs", "/dev/shm", "tmpfs", 0, nullptr) == 0); // where the database's socket lies
    // The protection is tried out before anything is run: a root that can be written, or that
    // refuses for another reason than being read-only, counts as no protection.
    check(access("/", W_OK) != 0 && errno == EROFS);
}

class DatabaseFolder : public testing::Test {
protected:
    // Runs the backend until its database does, or until it gives up. False where there is no protection.
    bool RunProtected() {
        int input[2];
        // The child's copies close when it becomes the server, except the one that dup2 puts at 0.
        // Otherwise the server would hold the writing end itself and never see its input end.
        EXPECT_EQ(pipe2(input, O_CLOEXEC), 0);
        const std::string program = ProjectFile("server/run");
        const fs::path started = folder / "backend/server.pid"; // what comes after the database
        fs::remove(started);
        const pid_t process = fork();
        if (process == 0) {
            ProtectAllBut(folder.path());
            dup2(input[0], 0);
            dup2(open((folder / "errors").c_str(), O_CREAT | O_WRONLY | O_TRUNC, 0600), 2);
            setenv("PORT", "0", true);
            execl(program.c_str(), program.c_str(), (folder / "backend").c_str(), nullptr);
            _exit(1);
        }
        close(input[0]);
        int status = 0;
        // Waits for either outcome: the pid file appears, or waitpid returns the child because it
        // has exited. In the second case its status is already collected, so it is not waited for
        // again below.
        while (!fs::exists(started) && waitpid(process, &status, WNOHANG) == 0)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        isStarted = fs::exists(started);
        // The server's input ends here, which is its sign to stop.
        close(input[1]);
        if (isStarted)
            waitpid(process, &status, 0);
        return WEXITSTATUS(status) != noProtection;
    }

    // What it said, and what its commands did.
    std::string Messages() const { return folder.Read("errors") + folder.Read("backend/database.log"); }

    const TestFolder folder;
    const fs::path database = folder / "backend/database";
    bool isStarted = false;
};

TEST_F(DatabaseFolder, TouchesNothingBesideIt) {
    const fs::path outside = folder.Write("outside/file", "precious").parent_path();
    fs::permissions(outside, fs::perms(0755));
    fs::permissions(outside / "file", fs::perms(0644));
    const auto replace = [&](const char* name, const fs::path& target) {
        // For a link this removes the link and not its target, so the outside folder survives a
        // second round.
        fs::remove_all(database / name);
        fs::create_symlink(target, database / name);
    };

    const std::pair<const char*, std::function<void()>> faults[] = {
        {"a file", [&] { folder.Write("backend/database", "no folder"); }},
        {"a link", [&] { fs::create_directory_symlink(outside, database); }},
        {"a link to nothing", [&] { fs::create_symlink("/nowhere", database); }},
        {"a folder that cannot be entered",
            [&] {
                fs::create_directories(database);
                fs::permissions(database, fs::perms::none);
            }},
        {"a database with links",
            [&] {
                replace("pg_wal", outside);
                replace("pg_notify", outside);
                replace("pg_hba.conf", outside / "file");
                replace("postgresql.conf", outside / "file");
                replace("postmaster.pid", outside / "file");
            }},
    };
    for (const auto& [name, spoil] : faults) {
        SCOPED_TRACE(name);
        // This fault comes last and needs a real database, the one that the run before it has made
        // in the folder that could not be entered.
        if (std::string_view(name) != "a database with links") // it takes the one that was made before
            fs::remove_all(database);
        spoil();
        if (!RunProtected())
            GTEST_SKIP() << "This user may not make a namespace, and without one the test would be a risk.";
        EXPECT_TRUE(isStarted) << Messages();
        // An attempt to write outside would be refused with this message, so its absence shows
        // that nothing was even tried, as far as the logs tell.
        EXPECT_THAT(Messages(), testing::Not(testing::HasSubstr("Read-only file system")));
        EXPECT_EQ(fs::status(outside).permissions(), fs::perms(0755));
        EXPECT_EQ(fs::status(outside / "file").permissions(), fs::perms(0644));
        EXPECT_EQ(ReadFile(outside / "file"), "precious");
        // The one entry is the file written above, so nothing was added beside it.
        EXPECT_EQ(std::distance(fs::directory_iterator(outside), {}), 1);
    }
}
