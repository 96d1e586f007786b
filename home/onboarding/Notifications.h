#pragma once

#include "foundation/ui/View.h"

// Zumalo sends no notifications yet. These keep the places of what will send them and ask for them.

class NotificationManager : public Component {};

class NotificationsView : public View {};
