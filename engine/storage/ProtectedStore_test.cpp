#include "engine/storage/ProtectedStore.h"

#include "engine/storage/Files.h"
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

TEST_F(ProtectedStoreTest, OpensWithEitherKeyAndLosesNothingThatItCannotRead) {
    Protected().Set("user", "Ada");
    const std::filesystem::path folder = world.dataFolder / "protected";
    for (const std::filesystem::path& file : Files())
        if (std::filesystem::is_regular_file(file)) {
            const std::string content = world.dataFolder.Read(file);
            std::string changed = content;
            changed.back() ^= 1;
            for (const std::string& damaged : {changed, std::string()}) {
                world.dataFolder.Write(file, damaged);
                if (file.filename().string().starts_with("key"))
                    EXPECT_EQ(Protected().Find("user"), "Ada");
                else
                    EXPECT_THROW(Protected().Find("user"), StorageError);
            }
            world.dataFolder.Write(file, content);
        }
    std::filesystem::remove(folder / "key");
    Protected().Set("user", "Grace");
    std::filesystem::remove(folder / "key.copy");
    EXPECT_EQ(Protected().Find("user"), "Grace");
    EXPECT_TRUE(world.TakeErrors().empty());

    std::filesystem::remove(folder / "key");
    EXPECT_THROW(Protected().Find("user"), StorageError);
    const std::filesystem::path text = *std::filesystem::directory_iterator(folder);
    const std::string unreadable = ReadFile(text);
    Protected().Set("user", "Linus");
    EXPECT_EQ(Protected().Find("user"), "Linus");
    const std::vector<std::string> errors = world.TakeErrors();
    ASSERT_EQ(errors.size(), 1u);
    const std::size_t start = errors[0].find(folder.string());
    const std::filesystem::path copy = errors[0].substr(start, errors[0].size() - start - 1);
    EXPECT_EQ(ReadFile(copy / text.filename()), unreadable);
}
