/*
 * Drives the settings and the screens behind them by keys and taps within the home scene, and
 * checks texts, opened addresses, reports and stored values. Addresses and files have to be set
 * before OpenSettings, because the template decides while it builds which links there are.
 * OpenSettings gets there by keys alone and leaves the current language selected, which is where
 * the key presses of the tests begin.
 */
#include "home/settings/SettingsView.h"

#include "engine/render/Screen.h"
#include "engine/storage/Files.h"
#include "engine/text/Encoding.h"
#include "engine/text/Localization.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/configuration/RemoteConfigManager.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/testing/TestReports.h"
#include "home/WebAddresses.h"
#include "home/onboarding/SetupVideoView.h"
#include "home/settings/TVHelpView.h"
#include "home/settings/TvProductsView.h"
#include "home/testing/HomeSceneTest.h"

#include <regex>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

class SettingsScreen : public HomeSceneTest {
protected:
    // The assertion leaves only this helper when it fails, not the test that called it.
    void OpenSettings() {
        Register();
        OpenAs("adaLovelac");
        Press(Key::Up);
        Press(Key::Return);
        ASSERT_TRUE(Front<SettingsView>());
    }

    // Looks at the top view alone. Language toggles are no buttons and do not appear among the
    // names.
    static std::vector<std::string> ButtonNames() {
        std::vector<std::string> names;
        for (const Ref<Button>& button : manager().topView()->object().FindAllInChildren<Button>())
            names.push_back(button->object().name);
        return names;
    }

    // The same object that the template reads, so what a test writes here decides which links are
    // built.
    WebAddresses& addresses = WebAddresses::Current();
};

TEST_F(SettingsScreen, ChangeTheLanguageAtOnceAndForGood) {
    OpenSettings();
    Press(Key::Return); // English again
    EXPECT_TRUE(Find("en")->Find<Toggle>()->isOn());
    // Two steps lead from English past zh-Hans to zh-Hant.
    Press(Key::Right);
    Press(Key::Right);
    Press(Key::Return);
    EXPECT_EQ(Find("Title")->Find<Label>()->text(), "設定");
    EXPECT_FALSE(Find("en")->Find<Toggle>()->isOn());
    // One report, although Return was pressed on two languages: English was already chosen, and
    // that tap ends before the report.
    ASSERT_THAT(Reported("selected_locale"), SizeIs(1));
    EXPECT_EQ(Reported("selected_locale")[0]["locale"], "zh-Hant");
    EXPECT_EQ(Localization().locale.value(), "zh-Hant"); // as the next start makes it

    // One step past the last language lies the switch for keeping videos, which Return turns off.
    Press(Key::Right);
    Press(Key::Return);
    EXPECT_FALSE(PlayerPrefsStore::saveVideo.value());
    // Leaves the settings and opens them again, so the toggle has to show the stored value.
    Press(Key::Escape);
    Press(Key::Return);
    EXPECT_FALSE(Find("Keep videos")->Find<Toggle>()->isOn());
}

TEST_F(SettingsScreen, LeadToHelpByKeysAndShowNoLinkWithoutAnAddress) {
    OpenSettings();
    // No addresses are set, so the button about videos and all the links are missing.
    EXPECT_THAT(ButtonNames(), ElementsAre("Close", "settings_watch_setup_video", "settings_tv_help"));
    Press(Key::Down);
    Press(Key::Return);
    ASSERT_TRUE(Front<SetupVideoView>());
    Press(Key::Escape);
    Press(Key::Right);
    const glm::ivec2 size = Screen::Current().size();
    Screen::Current().SetSize({2560, 1080}); // as long as a phone's
    Press(Key::Return);
    ASSERT_TRUE(Front<TVHelpView>());
    Screen::Current().SetSize(size);
    EXPECT_THAT(ButtonNames(), ElementsAre("Close"));
    // The long screen alone must not make the device count as a phone.
    EXPECT_THAT(Front<TVHelpView>()->cableLabel->text(), HasSubstr("your computer"));
    // Return presses Close, the only button there, and Escape then leaves the settings.
    Press(Key::Return);
    Press(Key::Escape);
    EXPECT_TRUE(Front<HomeView>());
}

TEST_F(SettingsScreen, OpenTheirPagesAndPrepareAMail) {
    addresses.faqAddress = "https://example.org/faq";
    addresses.secondSocialAddress = "https://www.example.net/zumalo";
    addresses.privacyPolicyAddress = "https://example.org/privacy";
    addresses.privacyInformationAddress = "https://example.org/videos";
    addresses.iosSupportEmail = "help@example.org";
    Utils::build().isAndroid = false;
    OpenSettings();
    // Drops earlier errors, so that those found below come from the taps.
    world.TakeErrors();
    for (const char* name :
        {"Get help", "Questions", "example.net", "Privacy", "About videos", "settings_tv_help", "Learn more"})
        Tap(name);
    EXPECT_THAT(world.TakeErrors(), testing::Contains(HasSubstr("Unrecognized platform")));
    // Seven taps open six addresses, since the help tile leads to a screen, on which "Learn more"
    // then opens the questions at a certain place. The first address is the mail, which is checked
    // below.
    ASSERT_THAT(openedAddresses,
        ElementsAre(testing::_, addresses.faqAddress, addresses.secondSocialAddress,
            addresses.privacyPolicyAddress, addresses.privacyInformationAddress,
            "https://example.org/faq#connect-tv"));

    // The match points into the first opened address, which must stay unchanged while it is used.
    // The pattern wants four more characters after the user's name, skips four after "Config:" and
    // captures the rest, which has to decode from Base64 to the current remote configuration.
    std::smatch mail;
    ASSERT_TRUE(std::regex_search(openedAddresses[0], mail,
        std::regex(
            R"(^mailto:help@example\.org\?body=%0A%0A-%20-%20-%20-%0A%0ADevice%20model:.*)"
            R"(%0AIdentifier:%20adaLovelac[A-Va-v0-9]{4}%0A.*%0AConfig:%20\w{4}([\w+/=]+)%0A%0APlease)")));
    EXPECT_EQ(FromBase64(mail.str(1)), RemoteConfigManager::instance().ToJson());
}

TEST_F(SettingsScreen, OfferTheFirstFourProductsThatSuitTheDevice) {
    Json products = Json::array();
    // The product for phones does not suit the device and drops out, which leaves a, b, c, d and
    // e. The first four of them are offered, so the last is d.
    for (const std::string name : {"a", "phones", "b", "c", "d", "e"})
        products.push_back({{"productName", name}, {"names", {{"en", "Cable " + name}}},
            {"productLink", "https://example.org/" + name},
            {"supportedDeviceType", {name == "phones" ? "Phone" : "Tablet"}},
            {"supportedConnectorType", {"Lightning"}}});
    addresses.tvProductsFile = world.dataFolder.path() / "products.json";
    ReplaceFile(addresses.tvProductsFile, WriteJson(products));
    OpenSettings();
    Tap("settings_tv_help");
    Press(Key::Return);
    ASSERT_TRUE(Front<TvProductsView>());
    EXPECT_EQ(Front<TvProductsView>()->productGrids.back()->nameLabel->text(), "Cable d");
    // The neighbour of a is b, as the product for phones takes up no place between them.
    Press(Key::Right);
    Press(Key::Return);
    EXPECT_THAT(openedAddresses, ElementsAre("https://example.org/b"));
    EXPECT_EQ(Reported("tap_purchase_tv_product").at(0)["product_name"], "b");
}
