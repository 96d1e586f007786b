#pragma once

class Network;

namespace InterpreterUtils {

void LogIOInfo(const Network& network); // a line for each tensor

} // namespace InterpreterUtils
