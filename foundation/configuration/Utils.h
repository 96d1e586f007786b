#pragma once

#include <string>

// What kind of build this is. The program sets it when it starts, tests as they need it.
namespace Utils {

struct Build {
    bool isProduction = true;
    bool isEditor = false; // a developer's desktop: more keys, more lines in the log
    bool isDebug = false;
    bool isModEnabled = false;
    bool isChinaBuild = false;

    // Web pages, empty as long as there are none
    std::string storeAddress;  // the application's own
    std::string deviceListURL; // lists the devices that are known to be fast enough
};

Build& build();

inline bool isProduction() { return build().isProduction; }
inline bool isEditor() { return build().isEditor; }
inline bool isDebug() { return build().isDebug; }
inline bool isModEnabled() { return build().isModEnabled; }
inline bool isChinaBuild() { return build().isChinaBuild; }

inline std::string environmentShortName() { return isProduction() ? "PROD" : "STAGING"; }
inline std::string environmentLongName() { return isProduction() ? "production" : "staging"; }

void OpenAppStoreURL(); // in the browser

} // namespace Utils
