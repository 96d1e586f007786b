/*
 * Holds the request text of the anonymous login and instantiates its executor here, so that
 * callers need only the header.
 */
#include "backend/generated/LogInAnonymously.h"

#include "backend/graphql/OperationExecutor.h"

const Document LogInAnonymouslyMutation::document {
    "mutation LogInAnonymously($authData: Object!) { logInWith(input: { authData: $authData }) { __typename "
    "viewer { __typename user { __typename objectId username createdAt ... on User { id } } sessionToken } } "
    "}"};

template struct OperationExecutor<LogInAnonymouslyMutation>;
