#include "engine/net/Http.h"

#include "engine/async/Lifetime.h"
#include "engine/storage/InputFile.h"
#include "engine/testing/TestFolder.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

class HttpTest : public testing::Test {
protected:
    HttpResponse Send(HttpRequest request) {
        const Task<HttpResponse> task = SendHttp(std::move(request));
        EXPECT_TRUE(world.StepUntil([&] { return !task.IsRunning(); }));
        return task.result();
    }

    HttpFailureReason FailureOf(HttpRequest request) {
        try {
            const HttpResponse response = Send(std::move(request));
            ADD_FAILURE() << "answered with " << response.status << ": " << response.body;
        } catch (const HttpFailure& failure) {
            return failure.reason;
        }
        return {};
    }

    TestWorld world;
    TestFolder folder;
};

TEST_F(HttpTest, SendsARequestAndKeepsTheWholeAnswer) {
    TestServer server(
        [](const auto&) { return TestServer::Answer(404, "no such page", "X-Reason: moved\r\n"); });

    const HttpResponse response = Send({.method = "POST",
        .address = server.address() + "/a?b=c",
        .headers = {{"X-Token", "abc"}, {"Content-Type", "application/json"}},
        .body = "{}"});

    const TestServer::Request request = server.TakeRequests().at(0);
    EXPECT_EQ(request.method, "POST");
    EXPECT_EQ(request.path, "/a?b=c");
    EXPECT_EQ(request.body, "{}");
    EXPECT_THAT(request.headers, HasSubstr("X-Token: abc\r\n"));
    EXPECT_THAT(request.headers, HasSubstr("Content-Type: application/json\r\n"));

    EXPECT_EQ(response.status, 404);
    EXPECT_EQ(response.body, "no such page");
    EXPECT_EQ(response.FindHeader("x-reason"), "moved");
    EXPECT_EQ(response.FindHeader("x-other"), std::nullopt);
    try {
        response.ThrowUnlessSucceeded();
        FAIL();
    } catch (const HttpStatusError& error) {
        EXPECT_EQ(error.status, 404);
        EXPECT_EQ(error.statusName, "Not Found");
        EXPECT_EQ(error.body, "no such page");
    }
}

TEST_F(HttpTest, SendsAFormInOrder) {
    TestServer server([](const auto&) { return TestServer::Answer(200, ""); });
    const auto file = InputFile::Open(folder.Write("video.mp4", "bytes of the file"));

    Send({.method = "POST",
        .address = server.address(),
        .body = HttpForm {{.name = "text", .content = "{}", .contentType = "text/plain; charset=utf-8"},
            {.name = "0", .content = file, .fileName = "a\"b\r\n.mp4"}}});

    const TestServer::Request request = server.TakeRequests().at(0);
    const std::string boundary = request.body.substr(0, request.body.find("\r\n"));
    EXPECT_THAT(request.headers,
        HasSubstr("Content-Type: multipart/form-data; boundary=" + boundary.substr(2) + "\r\n"));
    EXPECT_EQ(request.body,
        boundary
            + "\r\nContent-Disposition: form-data; name=\"text\"\r\nContent-Type: text/plain; charset=utf-8"
            + "\r\n\r\n{}\r\n" + boundary
            + "\r\nContent-Disposition: form-data; name=\"0\"; filename=\"a%22b%0D%0A.mp4\"\r\n\r\n"
            + "bytes of the file\r\n" + boundary + "--\r\n");
}

TEST_F(HttpTest, StreamsFilesBothWaysWithProgress) {
    const std::string bytes(1'000'000, 'x');
    TestServer server(
        [](const TestServer::Request& request) { return TestServer::Answer(200, request.body); });
    std::vector<HttpProgress> progress;

    const HttpResponse response = Send({.method = "PUT",
        .address = server.address(),
        .body = InputFile::Open(folder.Write("from", bytes)),
        .saveTo = folder / "new folder/to",
        .onProgress = [&](const HttpProgress& now) { progress.push_back(now); }});

    EXPECT_EQ(response.body, "");
    EXPECT_EQ(folder.Read("new folder/to"), bytes);
    EXPECT_EQ(progress.back(), (HttpProgress {bytes.size(), bytes.size(), bytes.size(), bytes.size()}));
}

TEST_F(HttpTest, TellsWhyThereIsNoWholeAnswer) {
    static const TestServer::Reply cutShort {"HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this"};
    const struct {
        TestServer::Reply reply;
        HttpFailureReason reason;
    } cases[] = {
        {cutShort, HttpFailureReason::BrokenOff},
        {{"HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n5\r\nonly"}, HttpFailureReason::BrokenOff},
        {{"Hello"}, HttpFailureReason::BrokenOff},
        {{""}, HttpFailureReason::BrokenOff},
        {{.bytes = "", .staysOpen = true}, HttpFailureReason::TimeLimit},
        {{.bytes = cutShort.bytes, .staysOpen = true}, HttpFailureReason::TimeLimit},
        {TestServer::Answer(200, std::string(1001, 'x')), HttpFailureReason::SizeLimit},
        {{"HTTP/1.1 200 OK\r\n\r\n" + std::string(1001, 'x')}, HttpFailureReason::SizeLimit},
    };
    folder.Write("kept", "older");
    for (const auto& [reply, reason] : cases) {
        TestServer server([&](const auto&) { return reply; });
        SetRealTimeLimits(reason == HttpFailureReason::TimeLimit);
        EXPECT_EQ(FailureOf({.address = server.address(),
                      .timeLimit = 0.1,
                      .sizeLimit = 1000,
                      .saveTo = folder / "kept"}),
            reason)
            << reply.bytes.substr(0, 100);
    }
    EXPECT_EQ(folder.Read("kept"), "older");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path()), {}), 1);
}

TEST_F(HttpTest, TellsWhyNothingCouldBeSent) {
    std::string closedAddress;
    {
        TestServer server([](const auto&) { return TestServer::Answer(200, ""); });
        closedAddress = server.address();
        EXPECT_EQ(
            FailureOf({.address = server.address(), .saveTo = folder.Write("file", "") / "below a file"}),
            HttpFailureReason::File);
    }
    EXPECT_EQ(FailureOf({.address = closedAddress}), HttpFailureReason::NoConnection);
    EXPECT_EQ(FailureOf({.address = "no address"}), HttpFailureReason::BadAddress);
    EXPECT_EQ(FailureOf({.address = "file:///etc/hostname"}), HttpFailureReason::BadAddress);
    EXPECT_THROW(Send({.address = closedAddress, .headers = {{"X", "a\r\nY: b"}}}), std::invalid_argument);
}

TEST_F(HttpTest, LosesTheConnectionInAnUpload) {
    TestServer server([](const auto&) { return TestServer::Answer(200, "whole"); });
    const std::string bytes(5'000'000, 'x');
    server.bodyLimit = 100'000;
    EXPECT_EQ(FailureOf({.method = "POST", .address = server.address(), .body = bytes}),
        HttpFailureReason::BrokenOff);

    server.bodyLimit = bytes.size();
    EXPECT_EQ(Send({.method = "POST", .address = server.address(), .body = bytes}).body, "whole");
}

TEST_F(HttpTest, FollowsToAnotherAddressOnlyIfAllowed) {
    TestServer target([](const auto& request) { return TestServer::Answer(200, request.path); });
    TestServer server([&](const TestServer::Request& request) {
        const std::string next = request.path == "/a/first" ? "second" : target.address() + "/third";
        return TestServer::Answer(302, "", "Location: " + next + "\r\n");
    });
    TestServer circle([](const auto&) { return TestServer::Answer(302, "", "Location: /\r\n"); });
    HttpRequest request {.address = server.address() + "/a/first", .headers = {{"X-Token", "secret"}}};

    EXPECT_EQ(Send(request).status, 302);

    request.redirects = HttpRedirects::Follow;
    EXPECT_EQ(Send(request).body, "/third");
    EXPECT_THAT(server.TakeRequests().back().headers, HasSubstr("secret"));
    EXPECT_THAT(
        target.TakeRequests().at(0).headers, Not(HasSubstr("secret"))); // that is for the first server
    request.method = "HEAD";
    EXPECT_EQ(Send(request).status, 200);

    request.address = circle.address();
    EXPECT_EQ(FailureOf(request), HttpFailureReason::BadAddress);
}

TEST_F(HttpTest, SavesOnlyASuccessfulAnswer) {
    TestServer server([](const auto& request) {
        return request.path == "/empty" ? TestServer::Answer(200, "") : TestServer::Answer(404, "not found");
    });
    EXPECT_EQ(Send({.address = server.address(), .saveTo = folder / "missing"}).body, "not found");
    EXPECT_FALSE(std::filesystem::exists(folder / "missing"));

    Send({.address = server.address() + "/empty", .saveTo = folder / "empty"});
    EXPECT_TRUE(std::filesystem::exists(folder / "empty"));
}

TEST_F(HttpTest, ClosesItsFilesWhenCancelled) {
    std::atomic<bool> hasArrived = false;
    TestServer server([&](const auto&) {
        hasArrived = true;
        return TestServer::Reply {.bytes = "", .staysOpen = true};
    });
    std::shared_ptr<InputFile> file = InputFile::Open(folder.Write("file", "bytes"));
    const std::weak_ptr<InputFile> watched = file;
    Lifetime lifetime;

    const Task<HttpResponse> task =
        SendHttp({.method = "POST", .address = server.address(), .body = std::move(file)}, lifetime);
    EXPECT_TRUE(world.StepUntil([&] { return hasArrived.load(); }));
    EXPECT_FALSE(watched.expired());
    lifetime.End();

    EXPECT_EQ(task.status(), TaskStatus::Cancelled);
    EXPECT_TRUE(world.StepUntil([&] { return watched.expired(); }));
}

TEST(Http, EncodesAComponentOfAnAddress) {
    EXPECT_EQ(PercentEncode("../a b&c=ü~-._9"), "..%2Fa%20b%26c%3D%C3%BC~-._9");
    EXPECT_EQ(PercentEncode(std::string_view("abc", 0)), "");
}
