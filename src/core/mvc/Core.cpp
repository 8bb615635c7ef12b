#include "core/mvc/Core.h"

#include <unordered_map>

namespace Core {
namespace {

std::unordered_map<uint32_t, Signal<Notification&>> noteObservers;
std::vector<FrameCallback> frameProcessList;
std::vector<IController*> controllers;

}  // namespace

void sendNotification(uint32_t name, Value body, Value type, std::vector<Value> args)
{
    auto observers = noteObservers.find(name);
    if (observers == noteObservers.end()) return;
    Notification note{name, std::move(body), std::move(type), {}};
    if (!args.empty()) note.args = Value::list(std::move(args));
    observers->second.newestFirst(note);
}

void subscribeNotification(uint32_t name, const Observer& callback) { noteObservers[name].add(callback); }

void unsubscribeNotification(uint32_t name, const Observer& callback)
{
    if (auto observers = noteObservers.find(name); observers != noteObservers.end()) observers->second.remove(callback);
}

void keep(IController* controller) { controllers.push_back(controller); }

void clear()
{
    auto all = controllers;  // a destory() may make further ones
    for (IController* controller : all) guard("destory", [&] { controller->destory(); });
    frameProcessList.clear();
}

}  // namespace Core
