/*
 * Holds the text of the logout mutation and instantiates its executor here.
 */
#include "backend/generated/LogOut.h"

#include "backend/graphql/OperationExecutor.h"

const Document LogOutMutation::document {
    "mutation LogOut { logOut(input: { clientMutationId: \"logOut\" }) { __typename clientMutationId } }"};

template struct OperationExecutor<LogOutMutation>;
