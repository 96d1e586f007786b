/*
 * Turns a flag into a capitalised word, a literal that nobody frees.
 */
#pragma once

inline const char* TextOf(bool value) { return value ? "True" : "False"; }
