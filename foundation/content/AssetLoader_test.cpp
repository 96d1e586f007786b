/*
 * Checks the life of an entry from loading through lookup to release, first with tasks that the
 * test completes or lets fail, then with real picture and sound files. Wrong use and failed loads
 * show up as logged errors, which the tests take from the world and compare.
 */
#include "engine/async/Completion.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Picture.h"
#include "engine/testing/TestWorld.h"
#include "foundation/content/AssetLoader.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class AssetLoaderTest : public testing::Test {
protected:
    // Loaded when the test says so.
    AssetReferencePtr Number(Completion<std::any> completion) {
        // Each call makes a distinct reference, though the name is the same. The lambda holds its
        // own copy of the completion, and the test settles the load through the other.
        return std::make_shared<AssetReference>(
            AssetReference {"number", [completion] { return completion.task(); }});
    }

    TestWorld world;
    AssetLoader loader;
};

TEST_F(AssetLoaderTest, KeepsWhatWasLoadedUntilItIsReleased) {
    const Completion<std::any> first;
    const AssetReferencePtr reference = Number(first);
    loader.LoadReference(reference);
    // Without a result, GetResult gives a default value, here 0.
    EXPECT_EQ(loader.FindReference(reference)->GetResult<int>(), 0);
    // Releasing has no effect yet, so the 7 still arrives in the same entry.
    loader.ReleaseReference(reference, true); // it is still loading
    first.Succeed(7);
    EXPECT_EQ(loader.FindReference(reference)->GetResult<int>(), 7);
    // Asking for another type than the stored int gives that type's default instead of throwing.
    EXPECT_EQ(loader.FindReference(reference)->GetResult<std::string>(), "");
    EXPECT_THROW(loader.LoadReference(nullptr), std::invalid_argument); // the scene has left it out

    // The entry stays without a handle, so the lookup finds it and gives 0, while a second release
    // logs an error.
    loader.ReleaseReference(reference, false);
    EXPECT_EQ(loader.FindReference(reference)->GetResult<int>(), 0);
    loader.ReleaseReference(reference, false);
    EXPECT_THAT(world.TakeErrors(), ElementsAre("Attempting to release a handle that is invalid!"));

    loader.LoadReferences({reference, Number(first)}); // the same name, but another reference
    // Only this pointer's entry goes; the other reference called "number" stays until all are
    // released.
    loader.ReleaseReferences({reference});
    EXPECT_FALSE(loader.FindReference(reference));
    loader.ReleaseAllReferences();
    loader.ReleaseReference(reference, true);
    EXPECT_THAT(world.TakeErrors(),
        ElementsAre("Attempt to find a reference that does not exist!",
            "Attempting to release a reference that does not exist!"));
}

static Task<std::any> Fail() {
    throw std::runtime_error("gone");
    // The co_return is never reached, but it makes this a coroutine, so the exception ends up in
    // the task and is not thrown at LoadReference.
    co_return {};
}

TEST_F(AssetLoaderTest, TellsWhoLooksForItThatALoadHasFailed) {
    const auto reference = std::make_shared<AssetReference>(AssetReference {"broken", Fail});
    loader.LoadReference(reference);
    EXPECT_EQ(loader.FindReference(reference)->GetResult<int>(), 0);
    loader.ReleaseAllReferences();
    EXPECT_THAT(world.TakeErrors(), ElementsAre("AsyncOperation has failed", "gone"));
}

TEST_F(AssetLoaderTest, LoadsPicturesAndSounds) {
    const AssetReferencePtr picture = PictureAsset("icons/zumalo");
    const AssetReferencePtr sound = SoundAsset("button-press");
    const AssetReferencePtr missing = PictureAsset("icons/nothing");
    loader.LoadReferences({picture, sound, missing});
    // Looking up the missing picture after its failure logs errors as well, so the last check only
    // asks that the file's name is among them.
    for (const AssetReferencePtr& reference : {picture, sound, missing})
        EXPECT_TRUE(world.StepUntil([&] { return !loader.FindReference(reference)->handle->IsRunning(); }));
    EXPECT_GT(loader.FindReference(picture)->GetResult<PictureRef>().size().x, 0);
    EXPECT_GT(loader.FindReference(sound)->GetResult<std::shared_ptr<AudioClip>>()->length(), 0);
    EXPECT_FALSE(loader.FindReference(missing)->GetResult<PictureRef>());
    loader.ReleaseAllReferences();
    EXPECT_THAT(world.TakeErrors(), testing::Contains(testing::HasSubstr("icons/nothing.png")));
}
