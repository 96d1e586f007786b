#pragma once // not used by the application yet

#include "backend/graphql/Document.h"

#include <optional>
#include <string>
#include <string_view>

struct CreateFile_CreateFile_FileInfo_FileInfo {
    static constexpr std::string_view typeName = "FileInfo";

    std::string name;
    std::string url;

    bool operator==(const CreateFile_CreateFile_FileInfo_FileInfo&) const = default;
};

struct CreateFile_CreateFile_CreateFilePayload {
    static constexpr std::string_view typeName = "CreateFilePayload";

    CreateFile_CreateFile_FileInfo_FileInfo fileInfo;

    bool operator==(const CreateFile_CreateFile_CreateFilePayload&) const = default;
};

struct CreateFileResult {
    std::optional<CreateFile_CreateFile_CreateFilePayload> createFile;

    bool operator==(const CreateFileResult&) const = default;
};

// Stores a file. As JSON it is refused: ParseGraphQLManager uploads files in a form.
struct CreateFileMutation {
    using Result = CreateFileResult;
    static const Document document;

    std::string file;
};
