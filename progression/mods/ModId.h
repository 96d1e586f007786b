#pragma once

#include <string_view>

// The hundreds tell the game. The numbers are stored on players' devices: never change one.
enum class ModId {
    WaMMetalHammerLeft = 100,
    WaMMetalHammerRight = 101,
    WaMArmor2Hp = 102,
    WaMConstructionTheme = 103,
    WaMCharacterMole = 104,
    WaMPawLeft = 105,
    WaMPawRight = 106,
    WaMPawConstructionBackground = 107,
    BunnyHopAlicorn = 200,
    BunnyHopMonkey = 201,
    BunnyHopIceCreamCone = 220,
    BunnyHopSnowTheme = 280,
    BunnyHopJungleTheme = 281,
    SkipnikAlpaca = 300,
    SkipnikBull = 301,
    StarbloopMonkey = 400,
    StarbloopBunny = 401,
    StarbloopBalloon = 402,
    StarbloopSuperHero = 403,
    StarbloopAlicorn = 404,
};

std::string_view NameOf(ModId id); // empty for a number without a name
