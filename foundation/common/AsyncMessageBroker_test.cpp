/*
 * Checks the order of delivery when handlers publish, and what a failing handler, an ended
 * subscriber and a disposed broker do to later values.
 */
#include "foundation/common/AsyncMessageBroker.h"

#include "engine/testing/TestWorld.h"

using Heard = std::vector<std::string>;

TEST(AsyncMessageBroker, DeliversInTheOrderOfPublishing) {
    TestWorld world;
    Heard heard;
    AsyncMessageBroker<int> broker;
    // Nobody has subscribed yet, so 0 is lost and is missing from what is heard below.
    broker.Publish(0);
    broker.Subscribe(world.lifetime(), [&](int value) {
        // The nested value 2 is queued while 1 is being delivered, so the second subscriber hears
        // 1 before anyone hears 2.
        if (value == 1)
            broker.Publish(2);
        heard.push_back("first " + std::to_string(value));
    });
    broker.Subscribe(
        world.lifetime(), [&](int value) { heard.push_back("second " + std::to_string(value)); });

    broker.Publish(1);
    EXPECT_EQ(heard, (Heard {"first 1", "second 1", "first 2", "second 2"}));
}

TEST(AsyncMessageBroker, GoesOnAfterAFailureAndAfterASubscriberHasEnded) {
    TestWorld world;
    int heard = 0;
    AsyncMessageBroker<> broker;
    Lifetime brief;
    broker.Subscribe(brief, [&] { heard += 100; });
    broker.Subscribe(world.lifetime(), [&] {
        ++heard;
        throw std::runtime_error("handler failed");
    });

    broker.Publish();
    brief.End();
    broker.Publish();
    // The first publishing adds 100 and 1, the second only 1, as the brief subscriber has ended.
    EXPECT_EQ(heard, 102);
    EXPECT_EQ(world.TakeErrors().size(), 2u);
}

TEST(AsyncMessageBroker, HandsOutWhatIsQueuedBeforeItsStreamsEnd) {
    TestWorld world;
    AsyncMessageBroker<int> broker;
    std::string heard;
    const auto hear = [&](int value) {
        heard += std::to_string(value);
        // Hearing 1 queues 2 and disposes the broker. Hearing 2 tries to publish 3, which is
        // dropped, and then the stream ends with the dot.
        broker.Publish(value + 1);
        broker.Dispose();
    };
    broker.AsAsyncEnumerable().Subscribe(
        world.lifetime(), hear, [&](const std::exception_ptr&) { heard += "."; });
    broker.Publish(1);
    broker.Publish(7);
    EXPECT_EQ(heard, "12.");
}
