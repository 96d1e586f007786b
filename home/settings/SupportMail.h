#pragma once

#include <string>

// The message with which a player asks for help: it has room for their words, then tells about their device.
namespace SupportMail {

bool HasAddress();
std::string GetSupportEmail();

std::string ObfuscateUserId(const std::string& userId); // with four more letters or digits behind it
std::string ObfuscateRemoteConfig();                    // four letters or digits, then its JSON in Base64

std::string Link(); // "mailto:..."

} // namespace SupportMail
