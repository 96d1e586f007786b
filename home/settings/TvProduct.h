#pragma once

#include "engine/render/Picture.h"
#include "engine/text/TextSource.h"
#include "foundation/platform/DeviceTypeChecker.h"

#include <string>
#include <vector>

// A cable or an adapter that connects a device to a television.
struct TvProduct {
    std::vector<DeviceType> supportedDeviceType;
    std::vector<ConnectorType> supportedConnectorType;
    PictureRef productImage;
    std::string productName; // in reports
    TextSource localizedProductName;
    std::string productLink; // to a shop

    bool SuitsThisDevice() const;
};

// Those of the file that the setting `tvProductsFile` names. None without one, or if it can't be read, which
// is logged. Pictures lie beside the file:
//
//     [{"productName": "hdmi-2m", "names": {"en": "HDMI cable", "zh-Hans": "HDMI 线"}, "image": "cable.png",
//       "productLink": "https://...", "supportedDeviceType": ["Tablet", "Phone"],
//       "supportedConnectorType": ["UsbC", "Lightning"]}]
std::vector<TvProduct> ReadTvProducts();
