/*
 * Defines the mutation text that calls a cloud function for sessions, and compiles its executor.
 */
#include "backend/generated/GetUserRandomSessions.h"

#include "backend/graphql/OperationExecutor.h"

// The parameters travel as one untyped Object.
const Document GetUserRandomSessionsMutation::document {
    "mutation GetUserRandomSessions($inputParams: Object) { callCloudCode(input: { functionName: "
    "GetUserRandomSessions, params: $inputParams }) { __typename result } }"};

template struct OperationExecutor<GetUserRandomSessionsMutation>;
