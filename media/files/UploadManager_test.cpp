/*
 * Drives the upload queue frame by frame with uploads that merely count their attempts and end
 * when the test says so. The fixture notes the announced states, so the tests check both when a
 * task starts and when others hear of it, which is a frame later. The last test uses a real upload
 * task without the queue.
 */
#include "media/files/UploadManager.h"

#include "engine/device/Device.h"
#include "engine/testing/TestWorld.h"
#include "foundation/testing/TestReports.h"
#include "media/files/GraphQLFileUploadTask.h"

#include <gmock/gmock.h>

using State = UploadTask::State;

// Ends when the test says so.
class TestUpload : public UploadTask {
public:
    // A greater age gives an earlier creation date, so of a to d, with ages 4 to 1, a goes first.
    TestUpload(const std::string& id, int age)
        : UploadTask({.id = id, .creationDate = DateTime::FromUnixSeconds(1'000'000 - age)}) {}

    int attempts = 0;

    void Succeed() { state.Set(State::Succeeded); }
    using UploadTask::Fail;

protected:
    void Upload() override { ++attempts; }
    void CancelUpload() override {}
};

class UploadQueue : public testing::Test {
protected:
    UploadQueue() {
        queue.onTaskChanged().Subscribe(world.lifetime(), [this](const std::shared_ptr<UploadTask>& task) {
            changes.push_back(task->id() + " " + std::string(NameOf(task->state.value())));
        });
    }

    void Step(int frames) {
        for (int i = 0; i < frames; ++i)
            world.Step(0.01f);
    }

    std::vector<int> Attempts() const { return {a->attempts, b->attempts, c->attempts, d->attempts}; }

    TestWorld world;
    UploadManager& queue = UploadManager::instance();
    const std::shared_ptr<TestUpload> a = std::make_shared<TestUpload>("a", 4);
    const std::shared_ptr<TestUpload> b = std::make_shared<TestUpload>("b", 3);
    const std::shared_ptr<TestUpload> c = std::make_shared<TestUpload>("c", 2);
    const std::shared_ptr<TestUpload> d = std::make_shared<TestUpload>("d", 1);
    std::vector<std::string> changes;
};

TEST_F(UploadQueue, SendsThreeAtATimeTheOldestFirst) {
    // The second "a" is older, but its id is taken, so the store ignores it.
    queue.AddUploadTasks({d, a, b, c, std::make_shared<TestUpload>("a", 9)});
    Step(1);
    EXPECT_THAT(changes, testing::ElementsAre("d Pending", "a Pending", "b Pending", "c Pending"));
    EXPECT_EQ(Attempts(), (std::vector {1, 1, 1, 0}));
    changes.clear();
    Step(5);
    EXPECT_THAT(changes, testing::ElementsAre("a Uploading", "b Uploading", "c Uploading"));
    changes.clear();
    b->Succeed();
    // The success is announced in the next frame, d starts in the one after, and its new state is
    // announced in the third.
    EXPECT_EQ(d->attempts, 0);
    Step(3);
    EXPECT_EQ(d->attempts, 1);
    EXPECT_FALSE(queue.ContainsTask("b"));
    EXPECT_THAT(changes, testing::ElementsAre("b Succeeded", "d Uploading"));
}

TEST_F(UploadQueue, TriesAgainEveryMinute) {
    queue.AddUploadTasks({a, b, c, d});
    Step(2);
    a->Fail("broken off");
    Step(3);
    // One error comes from the task's own Fail, the other from the queue when it hears of the
    // state.
    EXPECT_EQ(world.TakeErrors().size(), 2u);
    EXPECT_EQ(Reported("failed_upload_task").size(), 1u);
    EXPECT_EQ(Attempts(), (std::vector {1, 1, 1, 0})); // the oldest three keep their places
    // Passes the delay of 60 s; the attempt itself comes a frame later.
    world.Step(61);
    Step(1);
    EXPECT_EQ(Attempts(), (std::vector {2, 1, 1, 0}));
}

TEST_F(UploadQueue, WaitsForANetworkThatCostsNothing) {
    ThisDevice().state.Set({.network = NetworkKind::Mobile});
    queue.AddUploadTasks({a});
    Step(2);
    EXPECT_EQ(a->attempts, 0);
    ThisDevice().state.Set({});
    const Task<void> start = queue.StartUploadTasks();
    Step(1);
    EXPECT_FALSE(start.IsRunning());
    EXPECT_EQ(a->attempts, 1);
}

TEST_F(UploadQueue, NeverSendsACancelledFile) {
    GraphQLFileUploadTask task({.id = "x", .fullLocalFilePath = world.dataFolder.Write("x", "video")});
    task.Start();
    task.Cancel();
    task.Cancel();
    EXPECT_EQ(task.state.value(), State::Failed);
    EXPECT_EQ(task.failedReason, "Cancelled");
    EXPECT_TRUE(world.TakeErrors().empty());
    // A failed task may be started again, but a cancelled one fails at once with the same reason.
    task.Start();
    EXPECT_EQ(task.state.value(), State::Failed);
    EXPECT_THAT(world.TakeErrors(),
        testing::ElementsAre(testing::StartsWith("Task failed: Cancelled. Task = GraphQLFileUploadTask: ")));
}
