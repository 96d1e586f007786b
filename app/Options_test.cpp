/*
 * Tests how the command line is read and how build settings are changed by name. A small helper
 * turns lists of words into the argument array that the parser expects, and the tests check what
 * comes out or which message is thrown. The last test changes the settings and reads them back
 * from the places that use them.
 */
#include "app/Options.h"

#include "app/BuildSettings.h"
#include "engine/core/Assets.h"
#include "engine/testing/TestWorld.h"
#include "foundation/configuration/Utils.h"
#include "foundation/content/AddressableURLEvaluation.h"
#include "pose/networks/MlProcessorUtils.h"

#include <gmock/gmock.h>

#include <fstream>

// The null pointer stands where main would get the program's name. The other pointers lead into
// the strings of words, which live until this call returns.
static Options Read(std::vector<std::string> words) {
    std::vector<char*> pointers {nullptr};
    for (std::string& word : words)
        pointers.push_back(word.data());
    return Options::Read(int(pointers.size()), pointers.data());
}

TEST(Options, AreThoseThatTheHelpExplains) {
    std::ifstream help(ProjectFile("app/help.txt"));
    int count = 0;
    for (std::string line; std::getline(help, line);) {
        std::istringstream words(line);
        std::string name, value;
        words >> name >> value;
        if (!name.starts_with("--"))
            continue;
        ++count;
        // A second word in capitals, such as URL, marks a value. all_of is also true for an empty
        // word, so an option alone on its line is tried with a value too.
        const bool hasValue =
            std::all_of(value.begin(), value.end(), [](char letter) { return std::isupper(letter); });
        // The address options refuse plain words, as the next test shows, so URL gets a whole
        // address. "1" serves the others, as it is both a word and a number.
        const std::string example = value == "URL" ? "http://kitchen:1337" : "1";
        EXPECT_NO_THROW(Read(hasValue ? std::vector {name, example} : std::vector {name})) << line;
    }
    // If the help file cannot be opened, the loop never runs and count stays 0, so this keeps the
    // test from passing on nothing.
    EXPECT_GT(count, 5);
}

TEST(Options, SayWhatIsWrong) {
    const auto messageFor = [](std::vector<std::string> words) -> std::string {
        try {
            Read(std::move(words));
        } catch (const std::exception& error) {
            return error.what();
        }
        // Nothing was thrown. None of the HasSubstr checks below matches an empty message, so a
        // wrong option that is accepted fails the test.
        return {};
    };
    EXPECT_THAT(messageFor({"--camra", "1"}), testing::HasSubstr("--camra"));
    EXPECT_THAT(messageFor({"--camera"}), testing::HasSubstr("--camera needs a value"));
    for (const char* noTime : {"soon", "nan", "inf", "-1"})
        EXPECT_THAT(messageFor({"--seconds", noTime}), testing::HasSubstr(noTime));
    for (const char* option : {"--backend", "--staging", "--rooms"})
        for (const char* noAddress :
            {"nonsense", "file:///etc/passwd", "kitchen:1337", "http://", "http://a:b"})
            EXPECT_THAT(messageFor({option, noAddress}),
                testing::AllOf(testing::HasSubstr(option), testing::HasSubstr(noAddress)));
    // The last slash goes, so that a path such as "/graphql" can be appended without doubling it.
    EXPECT_EQ(Read({"--backend", "https://example.com/"}).backend, "https://example.com");
    EXPECT_EQ(Read({"--seconds", "2.5", "--offscreen"}).seconds, 2.5f);
}

TEST(BuildSettings, AreChangedByTheirNames) {
    TestWorld world;
    ChangeBuildSetting("isProduction=false");
    // The value holds an equals sign itself, so only the first one may part the name from the
    // value.
    ChangeBuildSetting("storeAddress=https://example.com/?id=1");
    ChangeBuildSetting("gcsBucketPath=/srv/content");
    ChangeBuildSetting("networkThreads=1");
    EXPECT_FALSE(Utils::isProduction());
    EXPECT_EQ(Utils::build().storeAddress, "https://example.com/?id=1");
    EXPECT_EQ(AddressableURLEvaluation::buckets().gcsBucketPath, "/srv/content");
    EXPECT_EQ(MlProcessorUtils::InitializeInterpreterOptions(ProcessorType::GPU).threads, 1);
    for (const char* wrong :
        {"isProduction", "isProduction=no", "networkThreads=1x", "networkThreads=-4", "isEdited=true"})
        EXPECT_THROW(ChangeBuildSetting(wrong), std::runtime_error) << wrong;
}
