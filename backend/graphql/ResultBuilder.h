/*
 * Reads an answer in two steps: BuildData first puts its entities into the store and keeps their
 * ids in the places where they stood, then makes the result from those ids, so data shows what the
 * store knows. Build does this before it looks at the errors, and an exception from either step
 * takes the place of them.
 */
#pragma once

#include "backend/graphql/AnswerReader.h"
#include "backend/graphql/OperationResult.h"
#include "backend/graphql/ResultFactory.h"
#include "backend/graphql/TransportResponse.h"

// Turns the answer to an operation into its result. All that can be wrong with an answer becomes one
// client error. Only an answer with neither data nor errors throws.
template <class Result> class ResultBuilder {
public:
    explicit ResultBuilder(EntityStore& entityStore) : entityStore_(entityStore) {}

    OperationResult<Result> Build(const TransportResponse& response) const {
        OperationResult<Result> result;
        if (response.failure) {
            result.errors.push_back(response.ErrorFor(response.failure));
            return result;
        }
        try {
            if (!response.body.is_null() && !response.body.is_object())
                throw JsonError("The answer is no object");
            const Json* data = FindMember(response.body, "data");
            if (data && data->is_object())
                BuildData(*data, result);
            if (const Json* errors = FindMember(response.body, "errors"))
                result.errors = ParseClientErrors(*errors);
        } catch (...) {
            result.errors = {response.ErrorFor(std::current_exception())};
        }
        // Outside of the try, so this one reaches the caller instead of becoming an error.
        if (!result.data && result.errors.empty())
            throw MissingValueError("data");
        return result;
    }

private:
    void BuildData(const Json& data, OperationResult<Result>& result) const {
        auto info = std::make_shared<ResultInfo<Result>>();
        const EntitySnapshot snapshot = entityStore_.Update([&](EntityUpdate& update) {
            AnswerReader reader(update);
            info->data = reader.ReadFields<Result>(data);
            info->entityIds = reader.TakeEntityIds();
        });
        info->version = snapshot.version();
        // Throws when an entity lacks a field that the result requires. The store keeps the
        // entities all the same, while data and info both stay null.
        result.data = ResultFactory(entityStore_).Create(*info);
        result.info = std::move(info);
    }

    EntityStore& entityStore_;
};
