#pragma once
#include <any>
#include <map>
#include <typeindex>

#include "devkit/server/Session.h"
#include "model/login.h"

// What one account owns.
class Company final : public LoginHumanInfoData, public Listener {
public:
    std::string account, password;
    int32_t vipLevel = 0;
    std::string guidesDone;  // of the tutorial, joined by ","

    // What a feature keeps for each company, made on first use.
    template <class State> State& state()
    {
        std::any& kept = states_[typeid(State)];
        return kept.has_value() ? std::any_cast<State&>(kept) : kept.emplace<State>();
    }

    bool online() const { return session_ != nullptr; }
    void send(MessageType id, const Bytes& body) override;  // lost on one that is not online

private:
    friend class Session;
    friend class DevServer;
    Session* session_ = nullptr;
    int32_t day_ = 0;
    std::map<std::type_index, std::any> states_;
};
