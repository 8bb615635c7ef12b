#pragma once

// Shortcuts for whoever has a keyboard and is not typing:
//   Ctrl+1  forget everything that is stored      Shift+Left, Shift+Right  statistics on, off
//   Ctrl+2  the chat, open or closed              Ctrl+4  back to the login screen
namespace KeyboardUtils {

void init();

}  // namespace KeyboardUtils
