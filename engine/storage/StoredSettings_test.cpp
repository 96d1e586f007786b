#include "engine/storage/StoredSettings.h"

#include "engine/testing/TestWorld.h"

#include <csignal>
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/wait.h>

using testing::ElementsAre;
using testing::HasSubstr;

TEST(StoredSettings, KeepsValuesByKindAndTellsMissingFromEmpty) {
    TestWorld world;
    StoredSettings settings;
    EXPECT_EQ(settings.Integer("level", 7), 7);
    EXPECT_FALSE(settings.Has("name"));

    settings.SetInteger("level", -3);
    settings.SetFloat("seed", 0.1f);
    settings.SetText("name", "");
    EXPECT_EQ(settings.Integer("level", 7), -3);
    EXPECT_EQ(settings.Float("seed"), 0.1f);
    EXPECT_EQ(settings.Text("name", "nobody"), "");
    EXPECT_EQ(settings.Text("level", "another kind"), "another kind");

    settings.Delete("level");
    EXPECT_FALSE(settings.Has("level"));
    settings.DeleteAll();
    EXPECT_FALSE(settings.Has("name"));
}

TEST(StoredSettings, OutliveAProgramThatIsKilled) {
    TestWorld world;
    if (const pid_t child = fork(); child == 0) {
        StoredSettings settings;
        settings.SetText("name", "Ada");
        std::raise(SIGKILL);
    } else {
        waitpid(child, nullptr, 0);
    }
    EXPECT_EQ(StoredSettings().Text("name"), "Ada");
}

TEST(StoredSettings, SetADamagedFileAside) {
    TestWorld world;
    StoredSettings().SetText("name", "Ada");
    const std::string whole = world.dataFolder.Read("settings.db");
    const std::string brokenInside = whole.substr(0, 4096) + std::string(whole.size() - 4096, 'x');

    for (const std::string& damaged : {std::string("no database at all, but longer than a header of one "
                                                   "hundred bytes, for a shorter one might be a new file"),
             brokenInside}) {
        world.dataFolder.Write("settings.db", damaged);
        StoredSettings settings;
        EXPECT_THAT(world.TakeErrors(), ElementsAre(HasSubstr("settings.db is damaged. It is kept as ")));
        EXPECT_EQ(settings.Text("name"), "");
        settings.SetText("name", "Grace");
        EXPECT_EQ(StoredSettings().Text("name"), "Grace");
    }
    EXPECT_EQ(world.dataFolder.Read("settings.db.damaged-2"), brokenInside);
}

// As on a full disk, no file can become longer.
class NoMoreSpace {
public:
    NoMoreSpace() : previousHandler_(std::signal(SIGXFSZ, SIG_IGN)) {
        getrlimit(RLIMIT_FSIZE, &previousLimit_);
        const rlimit limit {.rlim_cur = 1, .rlim_max = previousLimit_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~NoMoreSpace() {
        setrlimit(RLIMIT_FSIZE, &previousLimit_);
        std::signal(SIGXFSZ, previousHandler_);
    }

private:
    rlimit previousLimit_ {};
    void (*previousHandler_)(int);
};

TEST(StoredSettings, KeepWhatTheyHaveWhenTheDiskIsFull) {
    TestWorld world;
    {
        StoredSettings settings;
        settings.SetText("name", "Ada");
        const NoMoreSpace noMoreSpace;
        settings.SetText("name", "Grace");
        EXPECT_THAT(world.TakeErrors(), ElementsAre(HasSubstr("settings.db: ")));
        EXPECT_EQ(settings.Text("name"), "Ada");
    }
    const NoMoreSpace noMoreSpace;
    StoredSettings settings;
    EXPECT_EQ(settings.Text("name"), "Ada");
    settings.SetText("name", "Grace");
    EXPECT_EQ(world.TakeErrors().size(), 1);
    EXPECT_EQ(settings.Text("name"), "Ada");
}
