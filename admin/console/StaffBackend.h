#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"

class AdminUIViewModel;
class ParseGraphQLManager;

// The backend, with somebody logged in: it knows its staff by their accounts.
Task<Ref<ParseGraphQLManager>> StaffBackend();

// Waits for a request. If that fails, the log of the console says why, and for which account.
Task<void> ReportFailure(AdminUIViewModel& model, Task<void> request);
