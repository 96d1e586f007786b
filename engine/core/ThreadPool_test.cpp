#include "engine/async/TaskGroups.h"
#include "engine/core/Threads.h"
#include "engine/testing/TestWorld.h"

#include <atomic>

class Model : public Component {
public:
    std::vector<int> weights = std::vector<int>(1000, 1);

    Task<int> Run(std::shared_ptr<std::atomic<bool>> mayFinish) {
        weights[0] = 2;
        int sum = 0;
        co_await AddWeights(&sum, mayFinish);
        EXPECT_TRUE(IsMainThread());
        weights[0] = sum;
        co_return sum;
    }

private:
    // Stays on the worker until `mayFinish`, then uses the component and a variable of its caller there.
    Task<void> AddWeights(int* sum, std::shared_ptr<std::atomic<bool>> mayFinish) {
        co_await OnWorker();
        EXPECT_FALSE(IsMainThread());
        while (!*mayFinish)
            std::this_thread::yield();
        for (const int weight : weights)
            *sum += weight;
    }
};

TEST(ThreadPool, TasksGoToWorkersAndComeBack) {
    TestWorld world;
    auto& scene = ActiveScene();
    const auto mayFinish = std::make_shared<std::atomic<bool>>(true);
    std::vector<Task<int>> runs;
    for (int i = 0; i < 100; ++i)
        runs.push_back(scene.Add<Model>().Run(mayFinish));
    const Task<std::vector<int>> all = All(std::move(runs));
    ASSERT_TRUE(world.StepUntil([&] { return !all.IsRunning(); }));
    EXPECT_EQ(all.result(), std::vector<int>(100, 1001));
}

TEST(ThreadPool, ComponentIsThereAsLongAsAWorkerUsesIt) {
    TestWorld world;
    const auto mayFinish = std::make_shared<std::atomic<bool>>(false);
    auto& model = ActiveScene().Add("Model").Add<Model>();
    const Ref<Model> reference = model;
    const Task<int> run = model.Run(mayFinish);
    model.object().Destroy();
    world.Step(0);
    world.Step(0);
    EXPECT_FALSE(reference);
    EXPECT_TRUE(run.IsRunning());
    *mayFinish = true;
    ASSERT_TRUE(world.StepUntil([&] { return !run.IsRunning(); }));
    EXPECT_EQ(run.status(), TaskStatus::Cancelled);
}

static Task<std::string> ReadFile(std::string name) {
    co_await OnWorker();
    if (name.empty())
        throw std::runtime_error("no name");
    co_return name + " read";
}

static Task<std::string> ReadTwoFiles() {
    co_await OnWorker();
    const Task<std::string> first = ReadFile("first");
    const Task<std::string> second = ReadFile("");
    const std::string text = co_await first;
    EXPECT_TRUE(IsMainThread());
    co_await OnWorker();
    const TaskStatus status = co_await Outcome(second);
    EXPECT_EQ(status, TaskStatus::Failed);
    co_return text;
}

TEST(ThreadPool, TasksMayStartAndEndOnWorkers) {
    TestWorld world;
    const Task<std::string> task = ReadTwoFiles();
    ASSERT_TRUE(world.StepUntil([&] { return !task.IsRunning(); }));
    EXPECT_EQ(task.result(), "first read");
    EXPECT_EQ(world.TakeErrors(), std::vector<std::string> {"no name"});
}

TEST(ThreadPool, WorldWaitsForWorkersWhenItEnds) {
    const auto mayFinish = std::make_shared<std::atomic<bool>>(false);
    std::thread release([=] {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        *mayFinish = true;
    });
    {
        TestWorld world;
        for (int i = 0; i < 50; ++i)
            Forget(ActiveScene().Add<Model>().Run(mayFinish));
    }
    EXPECT_TRUE(*mayFinish);
    release.join();
}

TEST(ThreadPool, ServicesMayStillUseWorkersWhenTheyEnd) {
    static int tidiedCount = 0;
    struct Service {
        ~Service() {
            RunOnWorker([] { ++tidiedCount; });
        }
    };
    TestWorld().services.Get<Service>();
    EXPECT_EQ(tidiedCount, 1);
}
