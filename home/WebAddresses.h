#pragma once

#include <string>
#include <string_view>

// Where the home screen leads to in the outside world. Each is a setting of the build (`--set NAME=ADDRESS`)
// and empty by default; what has no address is not shown.
struct WebAddresses {
    std::string faqAddress;
    std::string firstSocialAddress;
    std::string secondSocialAddress;
    std::string thirdSocialAddress;
    std::string privacyPolicyAddress;
    std::string termsOfUseAddress;
    std::string regionalPrivacyPolicyAddress;
    std::string regionalTermsOfUseAddress;
    std::string privacyInformationAddress; // says what becomes of videos
    std::string androidSupportEmail;
    std::string iosSupportEmail;  // also that of all other systems
    std::string promotionAddress; // of a PromotionConfig
    std::string stagingPromotionAddress;
    std::string tvProductsFile; // see TvProduct.h

    static WebAddresses& Current();
};

// With the program that the user has chosen for it.
void OpenAddress(const std::string& address);
