#pragma once

#include "engine/scene/Ref.h"
#include "foundation/ui/AlertDialogViewModel.h"

class ViewManager;

namespace VidirIror {

// With a title and a text of the pong's table, and a button that says OK.
AlertDialogViewModel::Options NoticeAlert(const std::string& titleKey, const std::string& textKey);

// Ends when it was closed, by either button or by the back key.
Task<void> ShowAlert(Ref<ViewManager> views, AlertDialogViewModel::Options options);

} // namespace VidirIror
