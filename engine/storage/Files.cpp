#include "engine/storage/Files.h"

#include "engine/storage/InputFile.h"
#include "engine/storage/NewFile.h"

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
