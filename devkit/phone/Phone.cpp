/*
 * Takes the place of the extension calls: a handler writes down each call, answers some at once
 * from the settings of the phone and others by an event that arrives later. The account that is
 * logged in lives in the handler, so a new start begins with "ann" again. Settings in Config.xml
 * are changed through a copy in the storage folder.
 */
#include "devkit/phone/Phone.h"

#include "core/log/Log.h"
#include "core/res/URLConst.h"
#include "engine/base/Timer.h"
#include "engine/display/Stage.h"
#include "engine/display/shapes.h"
#include "engine/io/Files.h"
#include "engine/io/Xml.h"
#include "engine/text/TextField.h"
#include "features/platform/PlatformAne.h"
#include "features/platform/extensions.h"

using namespace engine;

namespace {

void writeDown(const std::string& function, const std::vector<Value>& arguments)
{
    std::string call = function;
    // For these two functions only the name is kept, as their arguments hold a key. Elsewhere the
    // arguments follow, each behind a space.
    const bool hasKey = function == "start" || function == "platform_function_init";
    if (!hasKey)
        for (const Value& argument : arguments) call += " " + argument.text();
    Log::debug("phone", call);
    Phone::calls.push_back(std::move(call));
}

void ask(const std::string& question)
{
    Stage& stage = Stage::instance();
    auto dialog = make<Container>();
    dialog->name("phone_question");
    // Fills the stage, so the question covers what lies below it.
    dialog->add(make<Quad>(stage.stageWidth(), stage.stageHeight(), 0x202020));
    const double width = stage.stageWidth() - 80;
    auto text = make<TextField>(width, 200, question, TextStyle{.size = 30, .color = 0xFFFFFF, .align = "center"});
    text->place(40, 400);
    dialog->add(text);
    double x = 40;
    for (const char* answer : {"no", "yes"}) {
        auto button = make<TextField>(width / 2, 80, answer, TextStyle{.size = 36, .color = 0x58B7E8, .align = "center"});
        button->name(answer);
        button->place(x, 620);
        // The handler holds a plain pointer: an owning one would sit in the dialog's own child and
        // keep the dialog alive in a circle.
        button->onTouch().add({dialog.get(), [=, dialog = dialog.get()](TouchEvent& touch) {
                                   if (touch.phase != TouchPhase::ended) return;
                                   Phone::tell(PlatformAneEvent::ALERT, answer[0] == 'y' ? "1" : "0");
                                   // Last, since the handler belongs to the dialog that goes away
                                   // here.
                                   dialog->destroy();
                               }});
        dialog->add(button);
        x += width / 2;
    }
    stage.add(dialog);
}

}  // namespace

void Phone::start() const
{
    // The handler takes a copy of the phone, which need not live on; changing `memory` or `wifi`
    // later has no effect until start is called again.
    callExtension = [phone = *this, isAnn = true](const std::string&, const std::string& function,
                                                  const std::vector<Value>& arguments) mutable -> Value {
        writeDown(function, arguments);
        if (function == "platform_function_connectivity") return phone.wifi ? "1" : "0";
        // In bytes: 4096 megabytes are 4294967296.
        if (function == "platform_function_avial_memory") return toText(phone.memory * 1024 * 1024);
        if (function == "platform_function_alert") ask(arguments.back().text());
        if (function == "platform_function_init") tell(PlatformAneEvent::SDK_INIT_COMPLETE, "1");
        // Before the login below, so that the answer already names the other account: the first
        // switch logs "eve" in.
        if (function == "platform_function_switch_account") isAnn = !isAnn;
        if (function == "platform_function_login" || function == "platform_function_switch_account")
            tell(PlatformAneEvent::SDK_LOGIN_COMPLETE, isAnn ? "ann|token" : "eve|token");
        return {};
    };
}

void Phone::configure(const std::string& setting, const std::string& text)
{
    const Path copy(Root::storage, URLConst::getLocalConfig());
    // The copy wins over the file that came with the app. As the result goes into the copy,
    // settings made one after another add up.
    Xml config = Xml::parse(files::readText(files::exists(copy) ? copy : Path(Root::app, copy.name())).value());
    config.child(setting.c_str()).text(text);
    files::write(copy, asBytes(config.print()));
}

void Phone::tell(const std::string& code, const std::string& level)
{
    // Captured by value, since the strings of the caller may be gone by then.
    later([=] { PlatformAne::onStatus({code, level}); });
}
