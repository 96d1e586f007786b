/*
 * Holds the text that updates a user, asking back just its ids, and instantiates the executor.
 */
#include "backend/generated/UpdateUser.h"

#include "backend/graphql/OperationExecutor.h"

const Document UpdateUserMutation::document {
    "mutation UpdateUser($id: ID!, $input: UpdateUserFieldsInput!) { updateUser(input: { id: $id, fields: "
    "$input }) { __typename user { __typename objectId ... on User { id } } } }"};

template struct OperationExecutor<UpdateUserMutation>;
