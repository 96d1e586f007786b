// A library needs a source file to own the precompiled header.
