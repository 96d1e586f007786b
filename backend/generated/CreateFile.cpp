#include "backend/generated/CreateFile.h"

#include "backend/graphql/OperationExecutor.h"

const Document CreateFileMutation::document {
    "mutation CreateFile($file: Upload!) { createFile(input: { upload: $file }) { __typename fileInfo { "
    "__typename name url } } }",
    "1384c40315c8de20bee05272287fee5c"};

template struct OperationExecutor<CreateFileMutation>;
