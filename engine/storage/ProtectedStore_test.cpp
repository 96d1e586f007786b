#include "engine/storage/ProtectedStore.h"

#include "engine/storage/StorageError.h"
#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>
#include <sys/stat.h>

using testing::HasSubstr;
using testing::Not;

class ProtectedStoreTest : public testing::Test {
protected:
    std::vector<std::filesystem::path> Files() const {
        return {std::filesystem::recursive_directory_iterator(world.dataFolder.path()), {}};
    }

    TestWorld world;
};

TEST_F(ProtectedStoreTest, KeepsTexts) {
    EXPECT_EQ(Protected().Find("user"), std::nullopt);
    Protected().Set("user", "token 1234");
    Protected().Set("empty", "");
    EXPECT_EQ(ProtectedStore().Find("user"), "token 1234");
    EXPECT_EQ(Protected().Find("empty"), "");
    Protected().Delete("user");
    Protected().Delete("user");
    EXPECT_EQ(Protected().Find("user"), std::nullopt);
}

TEST_F(ProtectedStoreTest, ShowsNothingToOthers) {
    const mode_t previousMask = umask(0);
    Protected().Set("user", "token 1234");
    umask(previousMask);
    for (const std::filesystem::path& file : Files())
        if (std::filesystem::is_regular_file(file))
            EXPECT_THAT(world.dataFolder.Read(file), Not(HasSubstr("token")));
    EXPECT_EQ(std::filesystem::status(world.dataFolder / "protected").permissions(),
        std::filesystem::perms::owner_all);
}

TEST_F(ProtectedStoreTest, TellsUnreadableFromNone) {
    Protected().Set("user", "Ada");
    for (const std::filesystem::path& file : Files())
        if (std::filesystem::is_regular_file(file)) {
            const std::string content = world.dataFolder.Read(file);
            std::string changed = content;
            changed.back() ^= 1;
            for (const std::string& damaged : {changed, std::string()}) {
                world.dataFolder.Write(file, damaged);
                EXPECT_THROW(Protected().Find("user"), StorageError);
            }
            world.dataFolder.Write(file, content);
        }
    EXPECT_EQ(Protected().Find("user"), "Ada");

    std::filesystem::remove(world.dataFolder / "protected/key");
    EXPECT_THROW(Protected().Find("user"), StorageError);
    Protected().Set("user", "Grace");
    EXPECT_EQ(Protected().Find("user"), "Grace");
}
