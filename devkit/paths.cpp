/*
 * Returns three paths that are fixed when it is compiled.
 */
#include "devkit/paths.h"

std::string paths::content() { return CONTENT; }
std::string paths::packer() { return PACKER; }
std::string paths::world() { return WORLD; }
