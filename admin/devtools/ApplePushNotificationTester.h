#pragma once

#include "engine/scene/Component.h"
#include "engine/storage/Json.h"

// Logs what is read from two sample payloads of push notifications.
class ApplePushNotificationTester : public Component {
public:
    static std::string PrintOutObjectValues(const Json& value);

protected:
    void OnStart() override;
};
