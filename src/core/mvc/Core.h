#pragma once
#include <vector>

#include "core/mvc/IController.h"
#include "core/mvc/IView.h"
#include "core/mvc/Notification.h"
#include "core/mvc/NotificationConst.h"

// What joins the parts of the client: notifications by number, the list of functions that run in every
// frame, and the one instance of each screen and controller.
//
//     Core::subscribeNotification(NotificationConst::OPEN_MAIL, {this, &MailListView::openLetter});
//     notify(NotificationConst::OPEN_MAIL, mail);  // note.args[0].as<MailInfoData>()

namespace Core {

// Observers are called at once, the newest first. Subscribing the same function again changes nothing.
using Observer = Callback<void(Notification&)>;
void sendNotification(uint32_t name, Value body = {}, Value type = {}, std::vector<Value> args = {});
void subscribeNotification(uint32_t name, const Observer& callback);
void unsubscribeNotification(uint32_t name, const Observer& callback);

// Called once a frame with the milliseconds since the program started.
using FrameCallback = Callback<void(int32_t)>;
void addToFrameProcessList(const FrameCallback& callback);
void removeFromFrameProcessList(const FrameCallback& callback);

// The one instance of a class, made on first use. It stays until the process ends. Its init() may
// ask for it already, its constructor may not.
template <class T> T& createObject();

// The way back to the login screen: every controller's destory(), every screen's clear(), and an empty frame list.
void clear();
void atClear(Callback<void()> forget);  // every clear() calls this too: for what is neither controller nor screen

void add(Ref<IController> controller);  // a new one, to clear() and mayHaveRefused()
void mayHaveRefused();                  // every controller's

}  // namespace Core

// Sends a notification with these arguments; a record among them travels as a copy.
template <class... Args> void notify(uint32_t name, Args&&... args)
{
    Core::sendNotification(name, {}, {}, {Value::from(std::forward<Args>(args))...});
}

namespace Core {

template <class T> T& createObject()
{
    static Ref<T>& object = *new Ref<T>();  // never freed: at exit the tree and the textures may be gone before it
    if (object) return *object;

    static bool isBuilding = false;
    if (std::exchange(isBuilding, true)) throw std::logic_error("a constructor asks for its own instance");
    engine::Finally done([] { isBuilding = false; });
    object = new T();
    if constexpr (std::is_base_of_v<IController, T>) add(object);
    if constexpr (std::is_base_of_v<IView, T>) atClear({object, &IView::clear});
    static_cast<engine::Object&>(*object).init();
    return *object;
}

}  // namespace Core
