#include "engine/text/Localization.h"

#include "engine/storage/StoredSettings.h"
#include "engine/testing/TestWorld.h"
#include "engine/text/LocalizedString.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class LocalizationTest : public testing::Test {
protected:
    LocalizationTest() {
        folder.Write("en/Main.txt",
            "# a remark\n\n welcome = Hello {name}, {0} = {0}\\nof {1} \nplay=Play\nstop=Stop\n");
        folder.Write("en/Other.txt", "play = Play along\n");
        folder.Write("zh-Hans/Main.txt", "play = 开始\n");
    }

    TestWorld world;
    TestFolder folder;
};

TEST_F(LocalizationTest, FindsTextsByTableAndKey) {
    Localization texts(folder.path());
    EXPECT_THAT(texts.locales(), ElementsAre("en", "zh-Hans"));
    EXPECT_EQ(texts.Text("Main", "play"), "Play");
    EXPECT_EQ(texts.Text("Other", "play"), "Play along");
    EXPECT_EQ(texts.Text("Main", "welcome", {{"name", "{0}"}, {"0", "3"}}), "Hello {0}, 3 = 3\nof {1}");
}

TEST_F(LocalizationTest, ShowsEnglishForWhatIsMissingAndSaysSoOnce) {
    Localization texts(folder.path());
    texts.locale.Set("zh-Hans");
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(texts.Text("Main", "play"), "开始");
        EXPECT_EQ(texts.Text("Main", "stop"), "Stop");
        EXPECT_EQ(texts.Text("Main", "nowhere"), "nowhere");
    }
    EXPECT_THAT(world.TakeLines(), ElementsAre("zh-Hans/Main/stop is missing"));
    EXPECT_THAT(world.TakeErrors(), ElementsAre("en/Main/nowhere is missing"));
}

TEST_F(LocalizationTest, BeginsWithThePlayersChoice) {
    EXPECT_EQ(Localization().locale.value(), "en");
    setenv("LC_ALL", "zh_TW.UTF-8", true);
    EXPECT_EQ(Localization().locale.value(), "zh-Hant");
    Settings().SetText("selected-locale", "zh-Hans");
    EXPECT_EQ(Localization().locale.value(), "zh-Hans");
    Settings().SetText("selected-locale", "no language");
    setenv("LC_ALL", "fi_FI.UTF-8", true);
    EXPECT_EQ(Localization().locale.value(), "en");
}

TEST_F(LocalizationTest, FollowsTheLanguageOnScreen) {
    std::vector<std::string> shown;
    Lifetime owner;
    const TextSource source = Localized("button_cancel");
    source.Bind(owner, [&](const std::string& text) { shown.push_back(text); });
    Texts().locale.Set("zh-Hans");
    owner.End();
    Texts().locale.Set("en");
    EXPECT_THAT(shown, ElementsAre("Cancel", "取消"));
    EXPECT_EQ(LocalizedString().Text(), "");
}
