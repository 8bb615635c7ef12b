#pragma once
#include "devkit/packer/layouts.h"
#include "devkit/packer/pack.h"

// Throws a std::runtime_error that lists, each with its file and line: attributes that an element's kind does not have
// and values that they cannot take (attributes.cpp); textures, fonts and texts that a layout names, or a source asks
// getLang() for, and a language lacks; a uid or a language key that stands twice.
void check(const Sources& sources, const Layouts& layouts);
