#include "engine/storage/Files.h"

#include "engine/storage/InputFile.h"
#include "engine/storage/NewFile.h"

#include <vector>

std::string ReadFile(const std::filesystem::path& path) {
    InputFile file(path);
    std::string content(file.size(), '\0');
    std::size_t position = 0;
    while (const std::size_t count = file.Read(std::span(content).subspan(position)))
        position += count;
    content.resize(position);
    return content;
}

void ReplaceFile(const std::filesystem::path& path, std::string_view content) {
    NewFile file(path);
    file.Write(content);
    file.Finish();
}

void CopyFile(const std::filesystem::path& source, const std::filesystem::path& target) {
    InputFile input(source);
    NewFile output(target);
    std::vector<char> piece(1 << 20);
    while (const std::size_t count = input.Read(piece))
        output.Write({piece.data(), count});
    output.Finish();
}
