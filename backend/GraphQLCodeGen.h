#pragma once

#include "backend/graphql/Document.h"

#include <string>

// Requests that go past the typed client: uploads, which it cannot send, and functions of the backend that
// answer with any JSON.
namespace GraphQLCodeGen {

struct CreateFileGQL {
    static inline const Document document {
        "mutation createFile($file: Upload!) { createFile(input: { upload: "
        "$file }) { fileInfo { name url } } }"};

    struct FileInfoSelection {
        std::string name;
        std::string url;
    };

    struct CreateFilePayloadSelection {
        FileInfoSelection fileInfo;
    };

    struct Response {
        CreateFilePayloadSelection createFile;
    };
};

struct GetSessionVideoUrlGQL {
    static inline const Document document {
        "mutation GetSessionVideoUrl($inputParams: Object) { callCloudCode("
        "input: {functionName: GetSessionVideoUrl, params: $inputParams}) { "
        "result } }"};
};

struct GetUserRandomSessionsGQL {
    static inline const Document document {
        "mutation getUserRandomSessions($inputParams: Object) { "
        "callCloudCode(input: {functionName: GetUserRandomSessions, params: "
        "$inputParams}) { result } }"};
};

} // namespace GraphQLCodeGen
