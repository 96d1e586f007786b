/*
 * Turns commands into bytes and back, as one byte for the kind followed by the fields. Reading
 * first compares the length with what Write gives for that kind, so the fields are taken only from
 * bytes that hold them all.
 */
#include "games/pong/simulation/Commands.h"

#include "games/pong/simulation/kit/Bytes.h"

namespace VidirIror {

namespace {

// These values are part of the byte format. A kind put in between would make existing bytes read
// as another command.
enum class Kind : std::uint8_t { RuntimePlayer, Debug, TriggerEndGame };

std::string Write(const VidirIrorRuntimePlayer& player) {
    return ToBytes(Kind::RuntimePlayer, player.paddlePrototype);
}

std::string Write(const VidirIrorDebugCommand& debug) {
    return ToBytes(Kind::Debug, debug.addPlayer1GamePoint, debug.addPlayer2GamePoint, debug.addPlayer1Score);
}

std::string Write(const VidirIrorTriggerEndGameCommand&) { return ToBytes(Kind::TriggerEndGame); }

// Measures a default command, which works because the size doesn't depend on what the fields hold.
template <class Known> bool HasSizeOf(std::string_view bytes) {
    return bytes.size() == Write(Known()).size();
}

} // namespace

std::string WriteCommand(const Command& command) {
    return std::visit([](const auto& known) { return Write(known); }, command);
}

std::optional<Command> ReadCommand(std::string_view bytes) {
    if (bytes.empty())
        return std::nullopt;
    ByteReader reader {bytes};
    const Kind kind = reader.Take<Kind>();
    if (kind == Kind::RuntimePlayer && HasSizeOf<VidirIrorRuntimePlayer>(bytes))
        return VidirIrorRuntimePlayer {reader.Take<AssetRef>()};
    if (kind == Kind::Debug && HasSizeOf<VidirIrorDebugCommand>(bytes))
        return VidirIrorDebugCommand {
            // Braces evaluate from left to right, so the fields are read in the order in which
            // they were written. Flags are read as char and compared with 0, so whatever byte
            // arrives gives a proper bool.
            reader.Take<char>() != 0, reader.Take<char>() != 0, reader.Take<std::int32_t>()};
    if (kind == Kind::TriggerEndGame && HasSizeOf<VidirIrorTriggerEndGameCommand>(bytes))
        return VidirIrorTriggerEndGameCommand();
    return std::nullopt;
}

} // namespace VidirIror
