#include "backend/generated/GetSessionVideoUrl.h"

#include "backend/graphql/OperationExecutor.h"

const Document GetSessionVideoUrlMutation::document {
    "mutation GetSessionVideoUrl($inputParams: Object) { callCloudCode(input: { functionName: "
    "GetSessionVideoUrl, params: $inputParams }) { __typename result } }",
    "0333bb4805139987cf766e8e70732541"};

template struct OperationExecutor<GetSessionVideoUrlMutation>;
