#include "engine/storage/ProtectedStore.h"

#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/storage/Checksum.h"
#include "engine/storage/Files.h"
#include "engine/storage/StorageError.h"

#include <fmt/format.h>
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

static std::string Decrypt(std::string_view stored, std::string_view name, std::string_view key) {
    if (key.size() != keySize || stored.size() < nonceSize + sealSize)
        throw StorageError(fmt::format("The protected text {} is damaged", name));
    const std::string_view encrypted = stored.substr(nonceSize);
    std::string text(encrypted.size() - sealSize, '\0');
    if (crypto_aead_xchacha20poly1305_ietf_decrypt(Output(text), nullptr, nullptr, Input(encrypted),
            encrypted.size(), Input(name), name.size(), Input(stored), Input(key))
        != 0)
        throw StorageError(fmt::format("The protected text {} is damaged", name));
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

static std::string EnsureKey(const std::filesystem::path& path) {
    if (!std::filesystem::exists(path) || std::filesystem::file_size(path) != keySize)
        ReplaceFile(path, RandomBytes(keySize));
    return ReadFile(path);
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
        return Decrypt(ReadFile(PathOf(name)), name, ReadFile(folder_ / "key"));
    });
}

void ProtectedStore::Set(std::string_view name, std::string_view text) {
    WithFiles([&] {
        std::filesystem::create_directories(folder_);
        std::filesystem::permissions(folder_, std::filesystem::perms::owner_all);
        ReplaceFile(PathOf(name), Encrypt(text, name, EnsureKey(folder_ / "key")));
    });
}

void ProtectedStore::Delete(std::string_view name) {
    WithFiles([&] { std::filesystem::remove(PathOf(name)); });
}

void ProtectedStore::DeleteAll() {
    WithFiles([&] { std::filesystem::remove_all(folder_); });
}
