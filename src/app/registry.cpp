#include "core/mvc/registry.h"

#include <map>
#include <stdexcept>

#include "bag/CompoundView.h"
#include "battle/BattleView.h"
#include "charge/ChargeBaseView.h"
#include "core/alert/dialogs.h"
#include "core/log/Log.h"
#include "core/mvc/Core.h"
#include "login/AccountInputView.h"
#include "login/LoginController.h"
#include "login/LoginUIView.h"
#include "login/PlayerController.h"
#include "login/ServerListView.h"
#include "midas/MidasBaseView.h"
#include "player/CommonController.h"
#include "player/HumanController.h"
#include "pve/PveController.h"
#include "rewards/GetBonesView.h"
#include "secr/CharGetNewView.h"
#include "secr/SecrController.h"
#include "secr/SpiritEquipView.h"
#include "town/MainSceneView.h"
#include "town/MainView.h"

// What is behind each getter of core/mvc/getters.inc. A new screen or controller only needs its header
// included here, in name order.

namespace {

template <class T>
concept Written = (sizeof(T) > 0);

// What stands for every screen whose class is not there yet.
struct NotWritten : IView {
    void show() override { Log::info("This screen is not written yet."); }
    void close() override {}
};

template <class T> T& instance()
{
    if constexpr (Written<T>)
        return Core::createObject<T>();
    else
        throw std::logic_error("this class is not written yet, or its header is missing in registry.cpp");
}

template <class T> IView& mediator() { return Core::createObject<std::conditional_t<Written<T>, T, NotWritten>>(); }

std::map<std::string_view, IView& (*)()>& mediators()
{
    static std::map<std::string_view, IView& (*)()> byGetter;
    return byGetter;
}

}  // namespace

IView* View::find(std::string_view getter)
{
    auto found = mediators().find(getter);
    return found == mediators().end() ? nullptr : &found->second();
}

#define SCREEN(getter, Class)                                                                                                    \
    Class& View::getter() { return instance<Class>(); }                                                                          \
    static const bool getter##IsListed = mediators().emplace(#getter, mediator<Class>).second;
#define CONTROLLER(getter, Class)                                                                                                \
    Class& Controller::getter() { return instance<Class>(); }
#include "core/mvc/getters.inc"
