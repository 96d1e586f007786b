#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

// What the network needs to know about an address when a server names another one.

// An absolute address for one that may be relative to another. None if it is no address.
std::optional<std::string> ResolveAddress(const std::string& base, const std::string& relative);

// Begins with "http://" or "https://". Only such an address may be opened when it comes from outside.
bool IsWebAddress(std::string_view address);

// Scheme, host and port: "https://example.com:443".
std::string OriginOf(const std::string& address);

// What stands behind the question mark, decoded: "a://b?x=1&y=a%20b" has "x" and "y". Of any scheme. None if
// it is no address.
std::optional<std::map<std::string, std::string>> QueryOf(const std::string& address);
