#include "backend/generated/GetUserRandomSessions.h"

#include "backend/graphql/OperationExecutor.h"

const Document GetUserRandomSessionsMutation::document {
    "mutation GetUserRandomSessions($inputParams: Object) { callCloudCode(input: { functionName: "
    "GetUserRandomSessions, params: $inputParams }) { __typename result } }",
    "59be3c46d5ca381171fed84b886e503d"};

template struct OperationExecutor<GetUserRandomSessionsMutation>;
