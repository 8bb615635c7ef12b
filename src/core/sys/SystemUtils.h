#pragma once
#include <string>

namespace SystemUtils {

// Before anything else of the client: the log, the errors that nothing else catches, and silence while
// the client is in the background.
void init();

// A failure that the makers should hear of, under its title. It is only logged until the analytics service takes over.
extern void (*reportError)(const std::string& title, const std::string& text);

double screenScale();  // 1, 1.5 or 2, by the density of the screen

}  // namespace SystemUtils
