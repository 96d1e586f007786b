#pragma once

#include "engine/async/Task.h"
#include "engine/content/Package.h"
#include "engine/scene/Scenes.h"

#include <filesystem>
#include <functional>

enum class DownloadStatus { Running, Succeeded, Failed };

// How far a download is. Whoever looks at it holds it; the package stays when nobody does.
struct PackageDownload {
    DownloadStatus status = DownloadStatus::Running;
    std::exception_ptr error; // Cancelled, if it was
    std::int64_t totalBytes = 0;
    std::int64_t receivedBytes = 0;

    float fraction() const { return totalBytes > 0 ? float(receivedBytes) / float(totalBytes) : 1; }
};

// Fetches the packages of scenes when they are wanted, and keeps them until they are cleared. A file
// appears among the assets when all of it is there and its checksum is right, so a second attempt goes on
// where the first one ended. A scene without a package needs nothing.
class ContentPackages {
public:
    ContentPackages(); // those listed in the asset "packages.json"
    explicit ContentPackages(std::vector<Package> packages);

    // Makes the address to use of the one in the list, anew for every file.
    std::function<std::string(const std::string&)> resolveAddress = [](const std::string& address) {
        return address;
    };

    std::int64_t MissingBytes(const std::string& key) const;

    // The one that is running already, if there is one. Ends with the token.
    std::shared_ptr<const PackageDownload> Download(const std::string& key, CancellationToken token = {});

    // False if it could not be removed.
    Task<bool> ClearCache(std::string key);

    // Downloads what is missing, then loads the scene of that name.
    Task<Ref<SceneObject>> LoadScene(std::string key, LoadMode mode);

    operator const CancellationToken&() const { return lifetime_; }

private:
    class RunningDownload;

    const Package* Find(const std::string& key) const;
    std::filesystem::path FolderOf(const Package& package) const;
    std::vector<PackageFile> MissingFiles(const Package& package) const;

    Task<void> Run(Package package, std::shared_ptr<PackageDownload> download, CancellationToken token);
    Task<void> Fetch(PackageFile file, std::string address, std::filesystem::path target,
        std::shared_ptr<PackageDownload> download, CancellationToken token);

    std::vector<Package> packages_;
    std::filesystem::path folder_;
    std::map<std::string, std::shared_ptr<PackageDownload>> downloads_; // that are running
    Lifetime lifetime_;
};

// Those of the running World.
ContentPackages& Packages();
