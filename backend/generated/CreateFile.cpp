/*
 * Holds the mutation that stores an uploaded file and asks for its name and url, and compiles its
 * executor.
 */
#include "backend/generated/CreateFile.h"

#include "backend/graphql/OperationExecutor.h"

const Document CreateFileMutation::document {
    "mutation CreateFile($file: Upload!) { createFile(input: { upload: $file }) { __typename fileInfo { "
    "__typename name url } } }"};

template struct OperationExecutor<CreateFileMutation>;
