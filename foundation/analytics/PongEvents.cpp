/*
 * Reports the start of a Pong game, splitting its mode into a main and a sub name.
 */
#include "foundation/analytics/PongEvents.h"

namespace Analytics {

// Holds pointers to string literals, so nothing has to be freed.
struct ModeNames {
    const char* mode;
    const char* subMode;
};

// Playing the computer is also what an automatic match may come to, hence the common name.
static ModeNames NamesOf(VidirIrorGameMode mode) {
    // Without a default, compilers can warn about an unlisted mode; a value outside the enum ends
    // up as "unknown". PlayerVsComputer gives "online_auto_match" and "vs_computer".
    switch (mode) {
    case VidirIrorGameMode::Invalid:
        return {"invalid", "invalid"};
    case VidirIrorGameMode::Practice:
        return {"practice", "practice"};
    case VidirIrorGameMode::PlayerVsComputer:
        return {"online_auto_match", "vs_computer"};
    case VidirIrorGameMode::OnlineQuickMatch:
        return {"online_auto_match", "auto_match"};
    case VidirIrorGameMode::PlayWithFriendsInvite:
        return {"online_friend", "invite"};
    case VidirIrorGameMode::PlayWithFriendsJoin:
        return {"online_friend", "join"};
    }
    return {"unknown", "unknown"};
}

void TrackVidirIrorStartGame(VidirIrorGameMode mode) {
    static constexpr TrackedEvent<Text, Text> event {
        "vidir_iror_start_game", "vidir_iror_game_mode", "vidir_iror_game_sub_mode"};
    event(NamesOf(mode).mode, NamesOf(mode).subMode);
}

} // namespace Analytics
