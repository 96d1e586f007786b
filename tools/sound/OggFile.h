#pragma once

#include "Signal.h"

#include <filesystem>
#include <string>

// Writes an Ogg Vorbis file; the same sound always gives the same bytes.
void WriteOggFile(const std::filesystem::path& path, const Stereo& sound, const std::string& title);

Stereo ReadOggFile(const std::filesystem::path& path);
