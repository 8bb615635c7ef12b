#pragma once
#include <string>

// Reads the packaged content through the loader, as the client's start does: settings, texts, layouts,
// textures and fonts. For tests and benchmarks that need screens without a login.
// What they store lies in a folder that ends with the program.
void loadContent(const std::string& folder);
