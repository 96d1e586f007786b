/*
 * Declares a pop-up whose content is a plain string.
 */
#pragma once

#include "gameframework/kit/hud/PopUp.h"

class PopText : public PopUp {
public:
    std::string text;

protected:
    void Show() override;
};
