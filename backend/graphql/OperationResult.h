#pragma once

#include "backend/graphql/ClientError.h"

#include <memory>
#include <vector>

template <class Result> struct ResultInfo;

// What came of one operation: data, errors, or both.
template <class Result> struct OperationResult {
    std::shared_ptr<const Result> data;
    std::shared_ptr<const ResultInfo<Result>> info; // how to make the data again from the entity store
    std::vector<ClientError> errors;

    void ThrowIfErrors() const {
        if (!errors.empty())
            throw ClientException(errors);
    }
};
