#pragma once

#include "engine/async/Task.h"
#include "engine/storage/Json.h"

#include <string>
#include <vector>

// Fills a backend through its REST interface, as many devices would.
namespace SampleData {

struct User {
    std::string id;
    std::string sessionToken;
};

// `server` is its address, "http://127.0.0.1:1337".
Task<User> CreateUser(std::string server);

// A session of a minute, which began so many days ago.
Json Session(const std::string& localId, const std::string& gameId, double score, int daysAgo);
Task<void> Save(std::string server, User user, std::vector<Json> sessions);
Task<void> Upload(std::string server, User user, std::string name, std::string bytes);

// 20 users with 500 sessions in the last days. User 0 has 44 of them, and each further one has two less; two
// in three are of the reaction drill. The sessions "u0s0" to "u0s7" have this video, and a thumbnail.
Task<std::vector<User>> Fill(std::string server, std::string video);

} // namespace SampleData
