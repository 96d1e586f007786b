#include "engine/storage/Checksum.h"

#include "engine/storage/InputFile.h"

#include <sodium.h>

#include <vector>

namespace {

class Checksum {
public:
    Checksum() { crypto_hash_sha256_init(&state_); }

    void Add(std::string_view bytes) {
        crypto_hash_sha256_update(
            &state_, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    }

    std::string Finish() {
        unsigned char hash[crypto_hash_sha256_BYTES];
        crypto_hash_sha256_final(&state_, hash);
        char text[2 * sizeof hash + 1];
        return sodium_bin2hex(text, sizeof text, hash, sizeof hash);
    }

private:
    crypto_hash_sha256_state state_;
};

} // namespace

std::string ChecksumOf(std::string_view bytes) {
    Checksum checksum;
    checksum.Add(bytes);
    return checksum.Finish();
}

std::string ChecksumOfFile(const std::filesystem::path& path) {
    InputFile file(path);
    Checksum checksum;
    std::vector<char> buffer(1 << 16);
    while (const std::size_t count = file.Read(buffer))
        checksum.Add({buffer.data(), count});
    return checksum.Finish();
}
