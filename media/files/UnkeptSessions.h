#pragma once

#include <string>
#include <vector>

// The sessions of players who don't keep their videos. The summary still shows these; then their files go,
// back on the home screen, or at the latest with the program.
class UnkeptSessions {
public:
    static UnkeptSessions& Current();

    ~UnkeptSessions() { DeleteFiles(); }

    void Add(std::string sessionLocalId) { localIds_.push_back(std::move(sessionLocalId)); }
    void DeleteFiles() const;

private:
    std::vector<std::string> localIds_; // also of those that have gone: one may have been saved since
};
