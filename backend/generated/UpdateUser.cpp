#include "backend/generated/UpdateUser.h"

#include "backend/graphql/OperationExecutor.h"

const Document UpdateUserMutation::document {
    "mutation UpdateUser($id: ID!, $input: UpdateUserFieldsInput!) { updateUser(input: { id: $id, fields: "
    "$input }) { __typename user { __typename objectId ... on User { id } } } }",
    "2614e68f8358f42c303e26fe244d29eb"};

template struct OperationExecutor<UpdateUserMutation>;
