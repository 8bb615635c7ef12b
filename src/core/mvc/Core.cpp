/*
 * Keeps the process-wide lists behind notifications, frame callbacks and the way back to login. A
 * notification runs its observers inside sendNotification(), while frame callbacks wait for
 * enterFrameHandler(). That handler joins the engine's loop with the first addition and leaves it
 * when a removal finds the list empty; clear() empties the list but leaves the handler attached,
 * which the next addition notices.
 */
#include "core/mvc/Core.h"

#include <unordered_map>

#include "core/log/Log.h"
#include "engine/base/Loop.h"

namespace Core {
namespace {

// Never destroyed: what ends after main() may still unsubscribe.
auto& noteObservers = *new std::unordered_map<uint32_t, Signal<Notification&>>;
auto& frameProcessList = *new std::vector<FrameCallback>;
auto& clearing = *new Signal<>;
auto& refusing = *new Signal<>;

// The list is read by position: when an entry removes itself, the next one waits for the next frame.
void enterFrameHandler()
{
    std::erase_if(frameProcessList, [](const FrameCallback& callback) { return !callback; });
    // The count is taken before the pass, so callbacks that add others cannot prolong it. The
    // second test ends the pass early when removals or clear() have shortened the list.
    for (size_t i = 0, count = frameProcessList.size(); i < count && i < frameProcessList.size(); ++i)
        guard("frame", [&] { frameProcessList[i](toInt(engine::Clock::now())); });
}

}  // namespace

void sendNotification(uint32_t name, Value body, Value type, std::vector<Value> args)
{
    auto observers = noteObservers.find(name);
    if (observers == noteObservers.end()) return;
    Notification note{name, std::move(body), std::move(type), {}};
    // Without arguments note.args stays a default Value rather than an empty list, so observers of
    // such notifications must not expect items.
    if (!args.empty()) note.args = Value::list(std::move(args));
    observers->second.newestFirst(note);
}

void subscribeNotification(uint32_t name, const Observer& callback) { noteObservers[name].add(callback); }

void unsubscribeNotification(uint32_t name, const Observer& callback)
{
    if (auto observers = noteObservers.find(name); observers != noteObservers.end()) observers->second.remove(callback);
}

void addToFrameProcessList(const FrameCallback& callback)
{
    auto& frame = engine::Loop::instance().frame;
    if (!frame.has(enterFrameHandler)) {
        Log::console("==============添加enterframe============");
        frame.add(enterFrameHandler);
    }
    bool listed = std::find(frameProcessList.begin(), frameProcessList.end(), callback) != frameProcessList.end();
    if (callback && !listed) frameProcessList.push_back(callback);
}

void removeFromFrameProcessList(const FrameCallback& callback)
{
    auto found = std::find(frameProcessList.begin(), frameProcessList.end(), callback);
    if (found != frameProcessList.end()) frameProcessList.erase(found);
    if (!frameProcessList.empty()) return;
    engine::Loop::instance().frame.remove(enterFrameHandler);
    Log::console("===移除enterframe===");
}

void atClear(Callback<void()> forget) { clearing.add(std::move(forget)); }

void add(Ref<IController> controller)
{
    atClear({controller, &IController::destory});
    refusing.add({controller, &IController::mayHaveRefused});
}

void mayHaveRefused() { refusing.guarded("refusal"); }

void clear()
{
    // Runs before the frame list is emptied, so frame callbacks that are added during the clearing
    // are dropped as well.
    clearing.guarded("way back to login");
    frameProcessList.clear();
}

}  // namespace Core
