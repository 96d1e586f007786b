/*
 * Checks that a second lock on a held folder is refused, and that destroying the first one frees
 * the folder.
 */
#include "app/DataFolderLock.h"

#include "engine/testing/TestFolder.h"

#include <gmock/gmock.h>

TEST(DataFolderLock, LetsOneCopyInAtATime) {
    const TestFolder folder;
    std::optional<DataFolderLock> first(folder.path());
    EXPECT_THAT([&] { DataFolderLock second(folder.path()); },
        testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("--data")));
    first.reset();
    EXPECT_NO_THROW(DataFolderLock {folder.path()});
}
