/*
 * Words a package's missing bytes as whole megabytes; a few bytes still give "0MB", and only zero
 * or less gives none.
 */
#include "foundation/content/AddressablesUtils.h"

#include "engine/content/ContentPackages.h"
#include "engine/text/NumberText.h"

std::optional<std::string> AddressablesUtils::GetDownloadSize(const std::string& key) {
    const std::int64_t bytes = Packages().MissingBytes(key);
    return bytes > 0 ? std::optional(GroupedText(Megabytes(bytes), 0) + "MB") : std::nullopt;
}
