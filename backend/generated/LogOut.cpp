#include "backend/generated/LogOut.h"

#include "backend/graphql/OperationExecutor.h"

const Document LogOutMutation::document {
    "mutation LogOut { logOut(input: { clientMutationId: \"logOut\" }) { __typename clientMutationId } }",
    "77209adfa262b39ee376e0433c8e979f"};

template struct OperationExecutor<LogOutMutation>;
