#include "engine/core/TestWorld.h"
#include "engine/text/Localization.h"
#include "foundation/text/DateTimeFormatterUtils.h"
#include "foundation/text/TableNameMethods.h"

using namespace TableNameMethods;

TEST(TableNameMethodsTest, EveryKeyHasATextInEveryLanguage) {
    TestWorld world;
    const auto read = [](auto last) {
        for (int i = 0; i <= int(last); ++i)
            LocalizedString(decltype(last)(i));
    };
    for (const std::string& locale : Texts().locales()) {
        Texts().locale.Set(locale);
        read(SettingsViewKeys::ContactSupportContentFooter);
        read(GenericButtonKeys::Remove);
        read(SummaryKeys::Winner);
        read(GameHistoryViewKeys::AllSessions);
        read(AlertDialogKeys::VideoNotSavedContent);
    }
    EXPECT_THAT(world.TakeLines(), testing::IsEmpty()); // a text that is missing is logged

    Texts().locale.Set("zh-Hans");
    EXPECT_EQ(LocalizedString(AlertDialogKeys::AddressableNotEnoughSpaceTitle, TableName::MainTable, {"X"}),
        "空间不足，放不下“X”");
}

TEST(TableNameMethodsTest, RefusesOtherNumbers) {
    EXPECT_EQ(LocalizationKey(GenericButtonKeys::Confirm), LocalizationKey(GenericButtonKeys::Ok));
    EXPECT_EQ(LocalizationTable(TableName::DribbleTable), "DribbleLocalizationTable");
    EXPECT_THROW(LocalizationTable(TableName(3)), std::out_of_range);
    EXPECT_THROW(LocalizationKey(SummaryKeys(3)), std::out_of_range);
    EXPECT_THROW(LocalizationKey(AlertDialogKeys(-1)), std::out_of_range);
}

TEST(DateTimeFormatterUtilsTest, WritesDatesAsPeopleDo) {
    TestWorld world;
    const DateTime time = *DateTime::Parse("2024-03-05T14:07:00+08:00");
    EXPECT_EQ(DateTimeFormatterUtils::ToLocaleFormat(time), "Mar 05 2024, 2:07PM");
    EXPECT_EQ(DateTimeFormatterUtils::ToLocaleFormat(time, "fr"), "Mar 05 2024, 2:07PM");
    EXPECT_EQ(DateTimeFormatterUtils::ToLocaleFormat(time, "zh-Hans"), "2024年3月5日, 下午 2时7分");
    EXPECT_EQ(DateTimeFormatterUtils::ToLocaleFormat(time, "zh-Hant"), "2024年3月5日, 下午 2時7分");
}
