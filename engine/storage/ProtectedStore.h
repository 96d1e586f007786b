#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Texts that are nobody else's business, such as the account of this installation. They are encrypted, and
// neither they nor the key can be read by other users of the machine.
class ProtectedStore {
public:
    ProtectedStore();

    // StorageError if there is a text that cannot be read. That is not the same as none: whoever took it
    // for none would make a new account.
    std::optional<std::string> Find(std::string_view name) const;

    // StorageError if it cannot be written. What was there then stays. Before the first text is replaced
    // that cannot be read, all are copied, and the player reads where.
    void Set(std::string_view name, std::string_view text);
    void Delete(std::string_view name);
    void DeleteAll();

private:
    std::filesystem::path PathOf(std::string_view name) const;
    void CopyUnlessReadable(std::string_view name);

    std::filesystem::path folder_;
    bool isCopied_ = false;
};

// That of the running World.
ProtectedStore& Protected();
