/*
 * Shows a time on one of two backgrounds, chosen by the type. OnStart settles which one is
 * visible, while Background reads the type at each call: if it changed after the start, the hidden
 * background would get the colour.
 */
#include "gameframework/kit/hud/Timer.h"

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

void Timer::OnStart() {
    if (canvas)
        canvas->camera = Camera::Main();
    if (defaultBackground)
        defaultBackground->object().SetActive(type == Type::Default);
    if (pinTopBackground)
        pinTopBackground->object().SetActive(type == Type::PinTop);
}

void Timer::UpdateTimer(const std::string& time) { timerLabel->SetText(time); }

void Timer::UpdateBackgroundAndTextColor(const Color& backgroundColor, const Color& textColor) {
    Background()->color = backgroundColor;
    timerLabel->color = textColor;
}

Ref<Graphic> Timer::Background() const { return type == Type::PinTop ? pinTopBackground : defaultBackground; }
