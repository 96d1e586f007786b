#pragma once

// How a game of pong is played, and against whom.
enum class VidirIrorGameMode {
    Invalid,
    Practice,
    PlayerVsComputer,
    OnlineQuickMatch,
    PlayWithFriendsInvite,
    PlayWithFriendsJoin,
};
