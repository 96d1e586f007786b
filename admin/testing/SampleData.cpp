#include "admin/testing/SampleData.h"

#include "engine/core/DateTime.h"
#include "engine/core/Guid.h"
#include "engine/net/Http.h"
#include "engine/render/Image.h"
#include "foundation/configuration/GlobalConfig.h"

#include <fmt/format.h>

namespace SampleData {

static Task<Json> Post(
    std::string address, std::string sessionToken, std::string contentType, std::string body) {
    HttpRequest request {.method = "POST", .address = address, .body = HttpContent(std::move(body))};
    request.headers = {{"X-Parse-Application-Id", GlobalConfig::instance().parseApplicationId},
        {"Content-Type", contentType}};
    if (!sessionToken.empty())
        request.headers.push_back({"X-Parse-Session-Token", sessionToken});
    const HttpResponse response = co_await SendHttp(request);
    response.ThrowUnlessSucceeded();
    co_return ParseJson(response.body);
}

Task<User> CreateUser(std::string server) {
    const std::string login = fmt::format(R"({{"authData":{{"anonymous":{{"id":"{}"}}}}}})", MakeGuid());
    const Json user = co_await Post(server + "/parse/users", "", "application/json", login);
    co_return User {ReadMember<std::string>(user, "objectId"), ReadMember<std::string>(user, "sessionToken")};
}

static Json DateOf(const DateTime& time) { return {{"__type", "Date"}, {"iso", time.Text()}}; }

Json Session(const std::string& localId, const std::string& gameId, double score, int daysAgo) {
    const DateTime start = DateTime::UtcNow() - std::chrono::days(daysAgo);
    return {{"localId", localId}, {"gameId", gameId}, {"score", score}, {"hasVideo", true},
        {"startAt", DateOf(start)}, {"endAt", DateOf(start + std::chrono::minutes(1))}};
}

Task<void> Save(std::string server, User user, std::vector<Json> sessions) {
    Json requests = Json::array();
    for (Json& session : sessions) {
        session["createdBy"] = {{"__type", "Pointer"}, {"className", "_User"}, {"objectId", user.id}};
        requests.push_back({{"method", "POST"}, {"path", "/parse/classes/GameSession"}, {"body", session}});
    }
    const std::string batch = WriteJson({{"requests", requests}});
    const Json outcomes =
        co_await Post(server + "/parse/batch", user.sessionToken, "application/json", batch);
    for (const Json& outcome : outcomes)
        if (!outcome.contains("success"))
            throw std::runtime_error(WriteJson(outcome));
}

Task<void> Upload(std::string server, User user, std::string name, std::string bytes) {
    co_await Post(server + "/parse/files/" + name, user.sessionToken,
        name.ends_with(".mp4") ? "video/mp4" : "image/jpeg", bytes);
}

static std::string Thumbnail(int number) {
    Image pixel({1, 1});
    pixel.SetPixel(0, 0, {200, 30 * number, 60, 255});
    const std::vector<std::uint8_t> bytes = pixel.Resized({426, 240}).EncodeJpeg();
    return {bytes.begin(), bytes.end()};
}

Task<std::vector<User>> Fill(std::string server, std::string video) {
    constexpr int userCount = 20, mostSessions = 44, videoCount = 8, dayCount = 5;
    std::vector<User> users;
    for (int user = 0; user < userCount; ++user) {
        users.push_back(co_await CreateUser(server));
        std::vector<Json> sessions;
        for (int number = 0; number < mostSessions - 2 * user; ++number)
            sessions.push_back(Session(fmt::format("u{}s{}", user, number),
                number % 3 == 2 ? "whackAMole" : "reaction", 1000 - 45 * user - number, number % dayCount));
        co_await Save(server, users.back(), sessions);
    }
    for (int number = 0; number < videoCount; ++number) {
        co_await Upload(server, users[0], fmt::format("Sessions_u0s{}_720p.mp4", number), video);
        co_await Upload(server, users[0], fmt::format("Sessions_u0s{}_720p.jpg", number), Thumbnail(number));
    }
    co_return users;
}

} // namespace SampleData
