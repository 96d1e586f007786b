/*
 * Defines the mutation text that calls a cloud function, and compiles its executor.
 */
#include "backend/generated/GetSessionVideoUrl.h"

#include "backend/graphql/OperationExecutor.h"

// The function's name stands without quotes because it is an enum value, not a string.
const Document GetSessionVideoUrlMutation::document {
    "mutation GetSessionVideoUrl($inputParams: Object) { callCloudCode(input: { functionName: "
    "GetSessionVideoUrl, params: $inputParams }) { __typename result } }"};

template struct OperationExecutor<GetSessionVideoUrlMutation>;
