#pragma once
#include "core/mvc/IController.h"

// Who is playing: the account, and the server that was chosen for it.
class PlayerController : public IController {
public:
    void destory() override { playerDataDic = {}; }

    void setLoginInfo(const std::string& userName, const std::string& password);  // connects and logs in

    void gc_game_token(const std::string& token, int32_t time);
    void gc_leader_general_tmpl_list() {}  // nobody needs it any more

    const std::string& userName() const { return userName_; }
    const std::string& password() const { return password_; }
    std::string storedPassword() const;  // as it may be kept on this device

    std::string userId, token;  // of the publisher's channel
    std::string lastLoginServerName, lastLoginServerState, lastLoginServerStateCol;
    Value playerDataDic;    // by account, the roles it has played; none until somebody reads them from the store
    Value loginPlayerData;  // those of this account

private:
    void login();  // the connection is open

    std::string userName_, password_;
};
