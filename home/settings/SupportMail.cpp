/*
 * Builds the mailto link with which a player writes to support. Link() gathers facts about the
 * device, the user id with random characters behind it and the remote configuration in Base64,
 * then escapes the text as the body of the mail. The recipient comes from the current web
 * addresses, chosen by platform. No state is kept here, but two links made in a row can differ, as
 * the random characters are drawn anew.
 */
#include "home/settings/SupportMail.h"

#include "engine/core/Random.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/text/Encoding.h"
#include "foundation/Logger.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/common/RandomUtils.h"
#include "foundation/configuration/BuildInfo.h"
#include "foundation/configuration/RemoteConfigManager.h"
#include "foundation/configuration/Utils.h"
#include "foundation/text/TableNameMethods.h"
#include "home/WebAddresses.h"

#include <fmt/format.h>

namespace SupportMail {

static constexpr int disguiseLength = 4;

static const std::string& Address() {
    const WebAddresses& addresses = WebAddresses::Current();
    return Utils::isAndroid() ? addresses.androidSupportEmail : addresses.iosSupportEmail;
}

bool HasAddress() { return !Address().empty(); }

std::string GetSupportEmail() {
    // Another platform is logged but still gets an address: Address() tests for Android alone, so
    // everything else falls to the iOS one.
    if (!Utils::isAndroid() && !Utils::isIos())
        Logger::LogError("Unrecognized platform for getting support email. Platform: Linux");
    return Address();
}

std::string ObfuscateUserId(const std::string& userId) {
    constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUV0123456789";
    // An empty id stays empty; otherwise four random characters would look like an identifier.
    if (userId.empty())
        return "";
    std::string disguised = userId;
    for (int count = 0; count < disguiseLength; ++count) {
        const char letter = alphabet[Rng().Below(alphabet.size())];
        // Letters turn lowercase about half the time, while digits pass through tolower unchanged.
        // The id itself stays readable in front: "42" may become "42k7Qb".
        disguised += Rng().Below(2) == 0 ? char(std::tolower(letter)) : letter;
    }
    return disguised;
}

std::string ObfuscateRemoteConfig() {
    return RandomUtils::RandomAlphanumericString(disguiseLength)
        + ToBase64(RemoteConfigManager::instance().ToJson());
}

// What has a meaning in an address (RFC 3986) stays as it is.
static std::string EscapeKeepingReserved(const std::string& text) {
    constexpr std::string_view reserved = ":/?#[]@!$&'()*+,;=";
    std::string escaped;
    // Goes byte by byte, so a character of several UTF-8 bytes is escaped in as many pieces.
    for (const char byte : text) {
        const std::string piece(1, byte);
        escaped += reserved.find(byte) == reserved.npos ? PercentEncode(piece) : piece;
    }
    return escaped;
}

std::string Link() {
    const Device& device = ThisDevice();
    const std::string identifier = ObfuscateUserId(CurrentUserId());
    const std::string details = fmt::format("Device model: {}\nOS version: {}\nApp version: {}\nIdentifier: "
                                            "{}\nDevice storage remaining: {} MB\nConfig: {}",
        device.machine.model, device.machine.system, AppVersion(), identifier, device.freeMegabytes(),
        ObfuscateRemoteConfig());
    const std::string footer =
        TableNameMethods::LocalizedString(SettingsViewKeys::ContactSupportContentFooter);
    return "mailto:" + GetSupportEmail()
        + "?body=" + EscapeKeepingReserved("\n\n- - - -\n\n" + details + footer);
}

} // namespace SupportMail
