#include "engine/testing/TestCamera.h"

void TestCamera::Show(Image image) {
    if (!IsRunning())
        return;
    const auto shown = std::make_shared<const Image>(std::move(image));
    mailbox()->Deliver(std::make_shared<const CameraPicture>(
        shown->size(), shown->bytes(), CameraPicture::Clock::now(), shown));
}
