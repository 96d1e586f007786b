#pragma once

#include <filesystem>
#include <functional>
#include <string>

// What the application asks of the desktop around it.
class Desktop {
public:
    Desktop();

    // A web or mail address, in the program that the user has chosen for it. Others are refused, with an
    // error line: they could start anything.
    void OpenAddress(const std::string& address);

    void OpenSettings(); // of the desktop

    // Shows a folder. False if there is no file manager. It asks other programs: for a worker thread.
    bool OpenFolder(const std::filesystem::path& folder) { return fileManager(folder); }

    // What these call. Tests put their own in its place; until then nothing opens there.
    std::function<void(const std::string& address)> browser;
    std::function<void()> settings;
    std::function<bool(const std::filesystem::path& folder)> fileManager;

    // Where the user keeps videos and pictures. They may not exist yet.
    std::filesystem::path videosFolder;
    std::filesystem::path picturesFolder;

    // After how many seconds without input the screen may go dark.
    static constexpr int never = -1;
    static constexpr int asTheSystemSays = -2;
    int sleepTimeout() const { return sleepTimeout_; }
    void SetSleepTimeout(int seconds);

private:
    int sleepTimeout_ = asTheSystemSays;
};
