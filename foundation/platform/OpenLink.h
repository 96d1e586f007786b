#pragma once

#include "engine/scene/Component.h"

// Opens the address of a link that is tapped in the text of its object: <link=https://...>words</link>.
class OpenLink : public Component {
protected:
    void OnCreated() override;
};
