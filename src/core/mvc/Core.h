#pragma once
#include <vector>

#include "core/mvc/IController.h"
#include "core/mvc/Notification.h"
#include "core/mvc/NotificationConst.h"

// What joins the parts of the client: notifications by number, the list of functions that run in every
// frame, and the single instances that the registries hand out.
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

// The one instance of a class, made on first use. It stays until the process ends.
template <class T> T& createObject();

// The way back to the login screen: every controller's destory(), and an empty frame list.
void clear();

}  // namespace Core

// Sends a notification with these arguments; a record among them travels as a copy.
template <class... Args> void notify(uint32_t name, Args&&... args)
{
    Core::sendNotification(name, {}, {}, {Value::from(std::forward<Args>(args))...});
}

namespace Core {

void keep(IController* controller);  // for clear()

template <class T> T& createObject()
{
    static Ref<T>& object = *new Ref<T>();  // never freed: at exit the tree and the textures may be gone before it
    if (!object) {
        object = make<T>();
        if constexpr (std::is_base_of_v<IController, T>) keep(object.get());
    }
    return *object;
}

}  // namespace Core
