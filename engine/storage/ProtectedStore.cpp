#include "engine/storage/ProtectedStore.h"

#include "engine/core/DataFolder.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/storage/Checksum.h"
#include "engine/storage/Files.h"
#include "engine/storage/StorageError.h"

#include <fmt/chrono.h>
#include <sodium.h>

static constexpr std::size_t keySize = crypto_aead_xchacha20poly1305_ietf_KEYBYTES;
static constexpr std::size_t nonceSize = crypto_aead_xchacha20poly1305_ietf_NPUBBYTES;
static constexpr std::size_t sealSize = crypto_aead_xchacha20poly1305_ietf_ABYTES;

static auto* Input(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }
static auto* Output(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

static std::string RandomBytes(std::size_t size) {
    std::string bytes(size, '\0');
    randombytes_buf(bytes.data(), size);
    return bytes;
}

// The name is sealed in, so that one text cannot be put in the place of another.
static std::string Encrypt(std::string_view text, std::string_view name, std::string_view key) {
    const std::string nonce = RandomBytes(nonceSize);
    std::string encrypted(text.size() + sealSize, '\0');
    crypto_aead_xchacha20poly1305_ietf_encrypt(Output(encrypted), nullptr, Input(text), text.size(),
        Input(name), name.size(), nullptr, Input(nonce), Input(key));
    return nonce + encrypted;
}

// Nothing if the text or the key is damaged.
static std::optional<std::string> Decrypt(
    std::string_view stored, std::string_view name, std::string_view key) {
    if (key.size() != keySize || stored.size() < nonceSize + sealSize)
        return {};
    const std::string_view encrypted = stored.substr(nonceSize);
    std::string text(encrypted.size() - sealSize, '\0');
    if (crypto_aead_xchacha20poly1305_ietf_decrypt(Output(text), nullptr, nullptr, Input(encrypted),
            encrypted.size(), Input(name), name.size(), Input(stored), Input(key))
        != 0)
        return {};
    return text;
}

// Errors of files as errors of the store.
template <class Call> static auto WithFiles(Call&& call) {
    try {
        return call();
    } catch (const std::filesystem::filesystem_error& error) {
        throw StorageError(error.what());
    }
}

// It is kept twice, and each text opens with one of them.
static constexpr const char* keyFiles[] = {"key", "key.copy"};

static std::string ReadKey(const std::filesystem::path& path) {
    try {
        return ReadFile(path);
    } catch (const std::filesystem::filesystem_error&) {
        return {}; // the other one may be there
    }
}

static std::string EnsureKey(const std::filesystem::path& folder) {
    std::string key;
    for (const char* file : keyFiles)
        if (key.size() != keySize)
            key = ReadKey(folder / file);
    if (key.size() != keySize)
        key = RandomBytes(keySize);
    for (const char* file : keyFiles)
        if (ReadKey(folder / file).size() != keySize)
            ReplaceFile(folder / file, key);
    return key;
}

ProtectedStore& Protected() { return World::Current().services.Get<ProtectedStore>(); }

ProtectedStore::ProtectedStore() : folder_(DataFolder() / "protected") {
    if (sodium_init() < 0)
        throw StorageError("Encryption is not available");
}

std::filesystem::path ProtectedStore::PathOf(std::string_view name) const {
    return folder_ / ChecksumOf(name);
}

std::optional<std::string> ProtectedStore::Find(std::string_view name) const {
    return WithFiles([&]() -> std::optional<std::string> {
        if (!std::filesystem::exists(PathOf(name)))
            return {};
        const std::string stored = ReadFile(PathOf(name));
        for (const char* file : keyFiles)
            if (std::optional<std::string> text = Decrypt(stored, name, ReadKey(folder_ / file)))
                return text;
        throw StorageError(fmt::format("The protected text {} is damaged", name));
    });
}

void ProtectedStore::CopyUnlessReadable(std::string_view name) {
    if (isCopied_)
        return;
    try {
        Find(name);
    } catch (const StorageError&) {
        const std::string copy = fmt::format(
            "{}.set-aside-{:%Y%m%d-%H%M%S}", folder_.string(), fmt::localtime(std::time(nullptr)));
        std::filesystem::copy(folder_, copy, std::filesystem::copy_options::recursive);
        isCopied_ = true;
        Log(LogLevel::Error,
            fmt::format("The player's account could not be read, so a new one begins, and the old one is set "
                        "aside as {}.",
                copy));
    }
}

void ProtectedStore::Set(std::string_view name, std::string_view text) {
    WithFiles([&] {
        CopyUnlessReadable(name);
        std::filesystem::create_directories(folder_);
        std::filesystem::permissions(folder_, std::filesystem::perms::owner_all);
        ReplaceFile(PathOf(name), Encrypt(text, name, EnsureKey(folder_)));
    });
}

void ProtectedStore::Delete(std::string_view name) {
    WithFiles([&] { std::filesystem::remove(PathOf(name)); });
}

void ProtectedStore::DeleteAll() {
    WithFiles([&] { std::filesystem::remove_all(folder_); });
}
