#include "admin/console/StaffBackend.h"

#include "admin/console/AdminUIViewModel.h"
#include "backend/ParseGraphQLManager.h"
#include "foundation/Logger.h"
#include "foundation/common/CurrentUserId.h"

Task<Ref<ParseGraphQLManager>> StaffBackend() {
    co_await ParseGraphQLManager::instance().GetCurrentLoginAnonymously();
    co_return ParseGraphQLManager::instance();
}

Task<void> ReportFailure(AdminUIViewModel& model, Task<void> request) {
    try {
        co_await request;
    } catch (const Cancelled&) {
        // The console has been closed.
    } catch (const std::exception& error) {
        Logger::LogError(error.what());
        const std::string account = CurrentUserId().empty() ? "" : " (You are user " + CurrentUserId() + ".)";
        model.Log(std::string("Request failed: ") + error.what() + account);
    }
}
