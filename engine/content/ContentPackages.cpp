#include "engine/content/ContentPackages.h"

#include "engine/async/Waits.h"
#include "engine/core/Assets.h"
#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/net/Http.h"
#include "engine/storage/Checksum.h"
#include "engine/storage/Files.h"
#include "engine/storage/JsonRecord.h"

#include <fmt/format.h>

ContentPackages& Packages() { return World::Current().services.Get<ContentPackages>(); }

static std::vector<Package> ListedPackages() {
    const std::filesystem::path list = AssetFile("packages.json");
    return std::filesystem::exists(list) ? ReadPackages(ReadFile(list)) : std::vector<Package>();
}

// Older versions of a package are in folders of their own.
static void DeleteOtherFolders(
    const std::filesystem::path& folder, const std::vector<std::filesystem::path>& wanted) {
    if (!std::filesystem::exists(folder))
        return;
    for (const auto& found : std::filesystem::directory_iterator(folder))
        if (std::find(wanted.begin(), wanted.end(), found.path()) == wanted.end())
            std::filesystem::remove_all(found);
}

ContentPackages::ContentPackages() : ContentPackages(ListedPackages()) {}

ContentPackages::ContentPackages(std::vector<Package> packages)
    : packages_(std::move(packages)), folder_(CacheFolder() / "packages") {
    std::vector<std::filesystem::path> folders;
    for (const Package& package : packages_)
        folders.push_back(FolderOf(package));
    SetDownloadedAssets(folders);
    RunOnWorker([folder = folder_, folders] { DeleteOtherFolders(folder, folders); });
}

const Package* ContentPackages::Find(const std::string& key) const {
    const auto package = std::find_if(
        packages_.begin(), packages_.end(), [&](const Package& listed) { return listed.key == key; });
    return package == packages_.end() ? nullptr : &*package;
}

std::filesystem::path ContentPackages::FolderOf(const Package& package) const {
    return folder_ / ChecksumOf(package.key + WriteJson(ToJson(package.files)));
}

std::vector<PackageFile> ContentPackages::MissingFiles(const Package& package) const {
    const std::filesystem::path folder = FolderOf(package);
    std::vector<PackageFile> missing;
    for (const PackageFile& file : package.files)
        if (!std::filesystem::exists(folder / file.name))
            missing.push_back(file);
    return missing;
}

std::int64_t ContentPackages::MissingBytes(const std::string& key) const {
    std::int64_t bytes = 0;
    if (const Package* package = Find(key))
        for (const PackageFile& file : MissingFiles(*package))
            bytes += file.size;
    return bytes;
}

std::shared_ptr<const PackageDownload> ContentPackages::Download(
    const std::string& key, CancellationToken token) {
    if (const auto running = downloads_.find(key); running != downloads_.end())
        return running->second;
    const auto download = std::make_shared<PackageDownload>();
    download->totalBytes = MissingBytes(key);
    downloads_[key] = download;
    const Package* package = Find(key);
    Forget(Run(package ? *package : Package {.key = key}, download, std::move(token)));
    return download;
}

// However the download ends, also by being cancelled, it is known.
class ContentPackages::RunningDownload {
public:
    RunningDownload(ContentPackages& packages, std::string key)
        : packages_(packages), key_(std::move(key)), download_(packages.downloads_.at(key_)) {}
    ~RunningDownload() {
        packages_.downloads_.erase(key_);
        if (download_->status == DownloadStatus::Running)
            Fail(std::make_exception_ptr(Cancelled()));
    }
    RunningDownload(const RunningDownload&) = delete;
    RunningDownload& operator=(const RunningDownload&) = delete;

    void Succeed() { download_->status = DownloadStatus::Succeeded; }
    void Fail(const std::exception_ptr& error) {
        download_->status = DownloadStatus::Failed;
        download_->error = error;
    }

private:
    ContentPackages& packages_;
    std::string key_;
    std::shared_ptr<PackageDownload> download_;
};

Task<void> ContentPackages::Run(
    Package package, std::shared_ptr<PackageDownload> download, CancellationToken token) {
    RunningDownload running(*this, package.key);
    try {
        const std::filesystem::path folder = FolderOf(package);
        for (const PackageFile& file : MissingFiles(package))
            co_await Fetch(file, package.address, folder / file.name, download, token);
        running.Succeed();
    } catch (...) {
        running.Fail(std::current_exception());
    }
}

static std::string EncodePath(const std::string& path) {
    std::string encoded;
    for (const std::filesystem::path& part : std::filesystem::path(path))
        encoded += "/" + PercentEncode(part.string());
    return encoded;
}

// Only what is whole gets its name.
static void Accept(
    const std::filesystem::path& incoming, const std::filesystem::path& target, const PackageFile& file) {
    if (ChecksumOfFile(incoming) != file.checksum) {
        std::filesystem::remove(incoming);
        throw std::runtime_error(
            fmt::format("The file \"{}\" of a package is not what the list says", file.name));
    }
    std::filesystem::rename(incoming, target);
}

Task<void> ContentPackages::Fetch(PackageFile file, std::string address, std::filesystem::path target,
    std::shared_ptr<PackageDownload> download, CancellationToken token) {
    const std::string folder = resolveAddress(address);
    const std::filesystem::path incoming = target.string() + ".incoming";
    const std::int64_t earlierBytes = download->receivedBytes;

    if (folder.starts_with("http")) {
        const HttpResponse response = co_await SendHttp(
            {.address = folder + EncodePath(file.name),
                .redirects = HttpRedirects::Follow,
                .timeLimit = 0,
                .sizeLimit = static_cast<std::uint64_t>(file.size),
                .saveTo = incoming,
                .onProgress =
                    [download, earlierBytes](const HttpProgress& progress) {
                        download->receivedBytes = earlierBytes + std::int64_t(progress.receivedBytes);
                    }},
            token);
        response.ThrowUnlessSucceeded();
        co_await OnWorker();
    } else {
        co_await OnWorker();
        CopyFile(std::filesystem::path(folder) / file.name, incoming);
    }
    Accept(incoming, target, file);

    co_await OnMainThread();
    download->receivedBytes = earlierBytes + file.size;
}

Task<bool> ContentPackages::ClearCache(std::string key) {
    const Package* package = Find(key);
    if (downloads_.contains(key) || !package)
        co_return !package;
    const std::filesystem::path folder = FolderOf(*package);
    co_await OnWorker();
    std::error_code error;
    std::filesystem::remove_all(folder, error);
    co_return !error;
}

Task<Ref<SceneObject>> ContentPackages::LoadScene(std::string key, LoadMode mode) {
    const std::shared_ptr<const PackageDownload> download = Download(key);
    while (download->status == DownloadStatus::Running)
        co_await NextFrame();
    if (download->error)
        std::rethrow_exception(download->error);
    co_return co_await World::Current().scenes.Load(key, mode);
}
