/*
 * Gathers the descriptions of a network's inputs and then its outputs, numbered from 0 each, and
 * logs them as one entry, so that other messages can't come between the lines.
 */
#include "pose/networks/InterpreterUtils.h"

#include "engine/core/Log.h"
#include "engine/nn/Network.h"

#include <fmt/format.h>

void InterpreterUtils::LogIOInfo(const Network& network) {
    std::vector<std::string> lines;
    for (std::size_t i = 0; i < network.inputs().size(); ++i)
        lines.push_back(fmt::format("intput {}: {}", i, ToString(network.inputs()[i])));
    for (std::size_t i = 0; i < network.outputs().size(); ++i)
        lines.push_back(fmt::format("output {}: {}", i, ToString(network.outputs()[i])));
    Log(LogLevel::Line, fmt::format("{}", fmt::join(lines, "\n")));
}
