#pragma once

#include "engine/async/Task.h"
#include "engine/net/ServerProcess.h"

#include <filesystem>
#include <string>

// A backend on this machine, for players who have no other, and for tests. It takes requests at once and
// answers them as soon as it is ready, which takes some seconds. It ends with this object, or with the
// program, however that may end. A server that ends before is started again. Where it can't run, it says so,
// and there is no answer.
class OwnBackend {
public:
    // What is in the folder stays. Without one, all data goes with the backend. The staff are user ids with
    // commas between them, or everybody, and then it answers only programs of the same user of this machine.
    explicit OwnBackend(const std::filesystem::path& dataFolder = {}, const std::string& staff = "*");

    void End() { process_.End(); } // returns when it has let go of its data

    std::string address() const { return process_.address(); }

private:
    ServerProcess process_;
};

// For those who can't do without an answer: a busy machine may take a minute for the first one.
Task<void> WaitForBackend(std::string address);
