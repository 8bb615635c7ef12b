/*
 * Turns key presses on the stage into shortcuts. init hooks pressed to the stage, and pressed
 * drops every key while a text input has the focus.
 */
#include "app/KeyboardUtils.h"

#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/sys/LocalStore.h"
#include "engine/display/Stage.h"
#include "engine/text/TextInput.h"

namespace {

enum { left = 37, right = 39, one = 49, two, four = 52 };

void showChat()
{
    Log::debug("Ctrl 2 begin");
    View::find("talkBox")->show();
    Log::debug("Ctrl 2 end");
}

void pressed(const engine::KeyEvent& key)
{
    if (engine::TextInput::isAnyFocused()) return;
    // Ctrl goes first: while it is held, Shift with an arrow does nothing.
    if (key.ctrl) {
        if (key.code == one) LocalStore::clear();
        if (key.code == two) showChat();
        if (key.code == four) View::exitGame();
    } else if (key.shift && (key.code == left || key.code == right)) {
        engine::Stage::instance().showStatistics(key.code == left);
    }
}

}  // namespace

void KeyboardUtils::init() { engine::Stage::instance().onKey.add(pressed); }
