#pragma once

#include "engine/render/Color.h"
#include "engine/render/ShapeLook.h"

// The look of everything that is seen: colours by their meaning, sizes, motion. Lengths are units of a
// canvas of 1920 x 1080.
namespace Look {

constexpr float pixelsPerUnit = 540; // of the world

constexpr Color ink = Color::Hex(0x17123F);     // text on light, panels, every outline
constexpr Color line = Color::Hex(0x3A3085);    // tracks of bars, lines on ink
constexpr Color paper = Color::Hex(0xEEEDF6);   // every second line of a table
constexpr Color sun = Color::Hex(0xFFD31A);     // you, player one: play, hit this, your score
constexpr Color magenta = Color::Hex(0xCF1FA3); // player two
constexpr Color lime = Color::Hex(0xD6FF00);    // now: the last ten seconds, a bonus, GO!
constexpr Color red = Color::Hex(0xE3122F);     // wrong: avoid, lost points, delete
constexpr Color record = Color::Hex(0x144CD8);  // a new best
constexpr Color levels[] = {white, sun, Color::Hex(0xFF9F1A), lime};

// Floors: white text can be read on all of them.
constexpr Color clay = Color::Hex(0xC9481A);  // strike
constexpr Color grass = Color::Hex(0x127A45); // jump
constexpr Color mat = Color::Hex(0x6A3BDB);   // dodge and pose
constexpr Color pool = Color::Hex(0x0B6FB8);  // rhythm and ball

constexpr float panelOpacity = 0.86f; // of ink over the camera picture
constexpr float dialogDim = 0.72f;    // of ink over what is behind
constexpr float setupDim = 0.62f;
constexpr float countdownDim = 0.55f;
constexpr float courtLineOpacity = 0.2f;
constexpr float disabledOpacity = 0.35f;
constexpr Color panel = ink.WithAlpha(panelOpacity);

constexpr float heroText = 320;
constexpr float titleText = 168;
constexpr float scoreText = 120;
constexpr float popScoreText = 112;
constexpr float clockText = 92;
constexpr float headingText = 72;
constexpr float tileText = 54;
constexpr float buttonText = 54;
constexpr float bodyText = 44;
constexpr float smallText = 34;
constexpr float finePrint = 27; // on what is read from near: phones, tables

constexpr float gap = 28;
constexpr float buttonGap = 60;
constexpr float buttonInside = 56;
constexpr float smallButtonInside = 44;
constexpr float dialogInside = 72;
constexpr float safeX = 96; // free at the sides of the screen
constexpr float safeY = 54; // and above and below

constexpr float tileRadius = 48;
constexpr float dialogRadius = 56;
constexpr float thumbnailRadius = 48;
constexpr float fieldRadius = 36;
constexpr float fullRound = 9999;

constexpr float courtLineWidth = 10;
constexpr float boxLineWidth = 14;
constexpr float focusRingWidth = 10;
constexpr float focusGap = 8;
constexpr float textOutline = 14;
constexpr float casing = 5; // ink on both sides of a line over the camera picture

constexpr Shadow shadow {.offset = {0, -14}, .blur = 36, .color = black.WithAlpha(0.4f)}; // below what floats

constexpr float buttonHeight = 124;
constexpr float smallButtonHeight = 96;
constexpr float roundButtonSize = 104;
constexpr float badgeHeight = 58;
constexpr float badgeInside = 22;
constexpr float signSize = 60;
constexpr float levelBarWidth = 260;
constexpr float levelBarHeight = 36;
constexpr float targetSize = 176;
constexpr float targetRingSize = 232;
constexpr float burstSize = 372;

constexpr float focusedScale = 1.06f;
constexpr float pressedScale = 0.94f;
constexpr float pressedDarkening = 0.14f;

// Seconds. Things enter with an outCubic curve, leave with inCubic, pop with outBack.
constexpr float screenFadeSeconds = 0.2f;
constexpr float focusSeconds = 0.12f;
constexpr float pressSeconds = 0.08f;
constexpr float targetInSeconds = 0.18f;
constexpr float targetOutSeconds = 0.12f;
constexpr float burstSeconds = 0.45f;
constexpr float popScoreSeconds = 2;
constexpr float scorePunchSeconds = 0.2f;
constexpr float countUpSeconds = 0.8f;
constexpr float controlsFadeSeconds = 0.35f;
constexpr float controlsHideAfterSeconds = 5;

constexpr const char* focusSound = "button-focus";
constexpr const char* pressSound = "button-press";

} // namespace Look
