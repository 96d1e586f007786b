/*
 * Reads the list of television cables and adapters from a JSON file and tells which of them suit
 * this device. Entries are first read as plain records, then turned into products with typed
 * kinds, a loaded picture and a name that follows the language. An error on the way is caught in
 * ReadTvProducts, so its callers get either the complete result or an empty one.
 */
#include "home/settings/TvProduct.h"

#include "engine/core/Names.h"
#include "engine/render/Image.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"
#include "engine/storage/JsonRecord.h"
#include "engine/text/Localization.h"
#include "foundation/Logger.h"
#include "home/WebAddresses.h"

#include <algorithm>

namespace {

// One entry as it stands in the file, with kinds still as text. The names stay JSON because their
// keys are language codes, which the file is free to choose.
struct ListedProduct {
    std::string productName;
    Json names;
    std::string image;
    std::string productLink;
    std::vector<std::string> supportedDeviceType;
    std::vector<std::string> supportedConnectorType;
};

// Tries the language itself, then English, then productName. With only an "en" name, "fr" gets the
// English one; without that it gets something like "hdmi-2m".
std::string NameIn(const std::string& locale, const ListedProduct& listed) {
    for (const std::string& code : {locale, std::string("en")})
        if (const std::optional<std::string> name = ReadOptionalMember<std::string>(listed.names, code))
            return *name;
    return listed.productName;
}

TextSource LocalizedName(const ListedProduct& listed) {
    // The entry is captured by value, since the name is asked for again when the language changes,
    // long after the list read from the file is gone.
    return TextSource::Follow([listed](const CancellationToken& owner, const TextSource::Show& show) {
        Texts().locale.Subscribe(
            owner, [listed, show](const std::string& locale) { show(NameIn(locale, listed)); });
    });
}

template <class Kind>
std::vector<Kind> KindsNamed(const std::vector<std::string>& names, std::vector<Kind> kinds) {
    // Filters the known kinds instead of parsing the names. An unknown name is thus ignored, a
    // repeated one counts once, and the order is that of the kinds passed in.
    std::erase_if(
        kinds, [&](Kind kind) { return std::find(names.begin(), names.end(), NameOf(kind)) == names.end(); });
    return kinds;
}

TvProduct ProductOf(const ListedProduct& listed, const std::filesystem::path& folder) {
    return {.supportedDeviceType =
                KindsNamed<DeviceType>(listed.supportedDeviceType, {DeviceType::Tablet, DeviceType::Phone}),
        .supportedConnectorType = KindsNamed<ConnectorType>(
            listed.supportedConnectorType, {ConnectorType::Lightning, ConnectorType::UsbC}),
        .productImage = listed.image.empty()
            ? Picture("icons/electric-plug")
            : std::make_shared<Texture>(Image::Load(folder / listed.image), Mipmaps::Made),
        .productName = listed.productName,
        .localizedProductName = LocalizedName(listed),
        .productLink = listed.productLink};
}

} // namespace

// One match is enough: a USB-C cable listed for tablets alone still suits a USB-C phone. A product
// that lists neither kind suits nothing.
bool TvProduct::SuitsThisDevice() const {
    return std::ranges::count(supportedConnectorType, DeviceTypeChecker::GetConnectorType()) > 0
        || std::ranges::count(supportedDeviceType, DeviceTypeChecker::GetDeviceType()) > 0;
}

std::vector<TvProduct> ReadTvProducts() {
    const std::filesystem::path file = WebAddresses::Current().tvProductsFile;
    std::vector<TvProduct> products;
    if (file.empty())
        return products;
    try {
        // Entries without a link are dropped before ProductOf, so their pictures are not loaded.
        for (const ListedProduct& listed : FromJson<std::vector<ListedProduct>>(ParseJson(ReadFile(file))))
            if (!listed.productLink.empty())
                products.push_back(ProductOf(listed, file.parent_path()));
    } catch (const std::exception& error) {
        Logger::LogError("The products of " + file.string() + " cannot be read: " + error.what());
        // Drops the products read before the error, so a list is never shown in part.
        products.clear();
    }
    return products;
}
