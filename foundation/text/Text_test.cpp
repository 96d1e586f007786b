/*
 * Checks texts, dates and fonts in a test world. The tests switch the language through
 * Texts().locale and look at what follows: the texts that TableNameMethods finds, and the text and
 * face of a label that ZULocalizedString keeps up to date.
 */
#include "engine/testing/TestWorld.h"
#include "engine/text/Localization.h"
#include "engine/ui/Elements.h"
#include "foundation/text/DateTimeFormatterUtils.h"
#include "foundation/text/TableNameMethods.h"
#include "foundation/text/ZULocalizedString.h"

#include <gmock/gmock.h>

TEST(TableNameMethodsTest, EveryKeyHasATextInEveryLanguage) {
    TestWorld world;
    // Takes the last enumerator of an enumeration and asks for the text of each number from 0 up
    // to it. The results are dropped, as a missing text shows in the log.
    const auto read = [](auto last) {
        for (int i = 0; i <= int(last); ++i)
            TableNameMethods::LocalizedString(decltype(last)(i));
    };
    for (const std::string& locale : Texts().locales()) {
        Texts().locale.Set(locale);
        read(SettingsViewKeys::ContactSupportContentFooter);
        read(GenericButtonKeys::Remove);
        read(SummaryKeys::Winner);
        read(GameHistoryViewKeys::AllSessions);
        read(AlertDialogKeys::JambooPartyDownloadCollageAlertContent);
    }
    EXPECT_THAT(world.TakeLines(), testing::IsEmpty()); // a text that is missing is logged

    Texts().locale.Set("zh-Hans");
    EXPECT_EQ(TableNameMethods::LocalizedString(
                  AlertDialogKeys::AddressableNotEnoughSpaceTitle, TableName::MainTable, {"X"}),
        "空间不足，\n放不下“X”");
}

TEST(TableNameMethodsTest, RefusesOtherNumbers) {
    // Both are "button_ok", though their numbers are 0 and 6.
    EXPECT_EQ(TableNameMethods::LocalizationKey(GenericButtonKeys::Confirm),
        TableNameMethods::LocalizationKey(GenericButtonKeys::Ok));
    EXPECT_EQ(TableNameMethods::LocalizationTable(TableName::DribbleTable), "DribbleLocalizationTable");
    // The first number past the three tables.
    EXPECT_THROW(TableNameMethods::LocalizationTable(TableName(3)), std::out_of_range);
    EXPECT_THROW(TableNameMethods::LocalizationKey(SummaryKeys(3)), std::out_of_range);
    // Becomes a huge unsigned number, so it is out of range too.
    EXPECT_THROW(TableNameMethods::LocalizationKey(AlertDialogKeys(-1)), std::out_of_range);
}

TEST(DateTimeFormatterUtilsTest, WritesDatesAsPeopleDo) {
    TestWorld world;
    // 14:07 at +08:00 comes out as 2:07PM: the value's own clock counts, not the machine's.
    const DateTime time = *DateTime::Parse("2024-03-05T14:07:00+08:00");
    EXPECT_EQ(DateTimeFormatterUtils::ToLocaleFormat(time), "Mar 05 2024, 2:07PM");
    // French has no pattern of its own and gets the default one.
    EXPECT_EQ(DateTimeFormatterUtils::ToLocaleFormat(time, "fr"), "Mar 05 2024, 2:07PM");
    EXPECT_EQ(DateTimeFormatterUtils::ToLocaleFormat(time, "zh-Hans"), "2024年3月5日, 下午 2时7分");
    EXPECT_EQ(DateTimeFormatterUtils::ToLocaleFormat(time, "zh-Hant"), "2024年3月5日, 下午 2時7分");
}

TEST(ZULocalizedStringTest, FollowsItsArgumentsAndTheLanguage) {
    TestWorld world;
    Label& label = AddLabel(AddScreen(ActiveScene()), {.text = "not yet"});
    ZULocalizedString& text = label.object().Add<ZULocalizedString>(
        [](ZULocalizedString& added) { added.string = {.key = "addressable_not_enough_space_alert_title"}; });
    // Changes the string that the label follows, so the text is there at once.
    text.SetSmartStringArgument("0", "Reaction");
    EXPECT_EQ(label.text(), "No space for Reaction");
    EXPECT_EQ(label.style.face, std::nullopt);

    Texts().locale.Set("zh-Hant");
    EXPECT_EQ(label.text(), "空間不足，\n放不下「Reaction」");
    EXPECT_EQ(label.style.face, FontFace::Chinese);

    // An inactive label passes over the change of language, so its face stays Chinese until it is
    // active again.
    label.object().SetActive(false);
    Texts().locale.Set("en");
    EXPECT_EQ(label.style.face, FontFace::Chinese);
    label.object().SetActive(true);
    EXPECT_EQ(label.style.face, std::nullopt);
}

TEST(LocalizationFontSettingsTest, AreChosenByTheExactLocale) {
    // The fallback gets a face that no other field has, so that its choice can be told.
    const LocalizationFontSettings settings {.fallbackFontAsset = FontFace::Latin};
    EXPECT_EQ(TableNameMethods::GetLocaleTMPFont("zh-Hans", settings), FontFace::Chinese);
    for (const char* other : {"zh-CN", "zh-hans", "zh-Hant-TW", ""})
        EXPECT_EQ(TableNameMethods::GetLocaleTMPFont(other, settings), FontFace::Latin) << other;
}
