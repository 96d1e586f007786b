#pragma once

#include <string>

// What kind of build this is. The program sets it when it starts, tests as they need it.
namespace Utils {

// As published for phones.
struct Build {
    bool isProduction = true;
    bool isEditor = false; // a developer's desktop: more keys, more lines in the log
    bool isDebug = false;
    bool isAdminTool = false;
    bool isCloudBuild = true;
    bool isModEnabled = false;

    bool isAndroid = true;
    bool isIos = false;
    bool isStandaloneMacOs = false;
    bool isStandaloneWindows = false;

    bool isChinaBuild = false;
    bool isChinaStandaloneBuild = false;
    bool isAppInChinaBuild = false;

    // Web pages, empty as long as there are none
    std::string storeAddress;  // the application's own
    std::string deviceListURL; // lists the devices that are known to be fast enough
};

Build& build();

inline bool isProduction() { return build().isProduction; }
inline bool isEditor() { return build().isEditor; }
inline bool isDebug() { return build().isDebug; }
inline bool isAdminTool() { return build().isAdminTool; }
inline bool isCloudBuild() { return build().isCloudBuild; }
inline bool isModEnabled() { return build().isModEnabled; }

inline bool isAndroid() { return build().isAndroid; }
inline bool isIos() { return build().isIos; }
inline bool isStandaloneMacOs() { return build().isStandaloneMacOs; }
inline bool isStandaloneWindows() { return build().isStandaloneWindows; }

inline bool isChinaBuild() { return build().isChinaBuild; }
inline bool isChinaStandaloneBuild() { return build().isChinaStandaloneBuild; }
inline bool isAppInChinaBuild() { return build().isAppInChinaBuild; }

inline std::string environmentShortName() { return isProduction() ? "PROD" : "STAGING"; }
inline std::string environmentLongName() { return isProduction() ? "production" : "staging"; }

inline std::string GetAppStoreURL() { return build().storeAddress; }
void OpenAppStoreURL(); // in the browser

} // namespace Utils
