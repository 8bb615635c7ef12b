/*
 * Registers the handlers for the login and for the lists the client wants at its start. Both login
 * requests end in admit(), which shows the refusal or hands out a token; CG_START_GAME then
 * compares the token before it sends the login data.
 */
#include "devkit/server/DevServer.h"
#include "engine/base/Clock.h"
#include "features/player/CommonController.h"

// The login, and what the client asks for at once.
void DevServer::login()
{
    auto admit = [this] {
        if (!refusal.empty()) return dialog(CommonController::ALERT_DIALOG, refusal);
        token_ = "token " + std::to_string(heard.size());
        tell(MessageType::GC_GAME_TOKEN, token_, now());
    };
    // admit is captured by copy, since the handlers run after login() has returned.
    on(MessageType::CG_SNS_LOGIN, [=](std::string, std::string, std::string) { admit(); });
    on(MessageType::CG_PLAYER_LOGIN, [=, this](std::string account, std::string password, int32_t, int32_t) {
        auto known = world.passwords.find(account);
        // An account that is not listed gets in with any password; just a listed one is compared.
        if (known == world.passwords.end() || known->second == password) return admit();
        dialog(CommonController::ALERT_DIALOG, "账号或密码错误");
    });

    on(MessageType::CG_START_GAME, [this](std::string token) {
        if (token != token_) return dialog(CommonController::ALERT_DIALOG, "登录已过期，请重新登录");
        // Widened before multiplying: 1700000000 times 1000 does not fit into 32 bits.
        world.login.phyNextTime = Long(uint64_t(now()) * 1000 + uint64_t(world.login.phyInterval));
        tell(MessageType::GC_LOGIN_DATA, with(world.login, loginLayout));
        tell(MessageType::GC_LOGIN_CONSTS, world.beatdownLimit);
        tell(MessageType::GC_BUY_DATA, with(world.buys, buyLayout));
        tell(MessageType::GC_LOGIN_ENCHANT, with(world.enchants, enchantLayout));
        tell(MessageType::GC_NOTICE_LIST, with(world.notices, noticeLayout));
    });

    // Nothing is in there yet.
    const std::vector<int32_t> none;
    // These handlers copy none as well, as it ends with login().
    on(MessageType::CG_ITEM_ENTER, [=, this] { tell(MessageType::GC_ITEM_DATA_LIST, none); });
    on(MessageType::CG_SECR_DATA_LIST, [=, this] { tell(MessageType::GC_SECR_DATA_LIST, Long(), none); });
    on(MessageType::CG_MAIL_ENTER, [=, this] { tell(MessageType::GC_MAIL_DATA_LIST, none); });
    on(MessageType::CG_SHOP_LIST, [=, this] { tell(MessageType::GC_SHOP_LIST, none); });
    on(MessageType::CG_TASK_ENTER, [=, this] { tell(MessageType::GC_TASK_DATA_LIST, -1, none); });

    on(MessageType::CG_PING, [this] { tell(MessageType::GC_PING, now()); });

    on(MessageType::CG_BUY, [this](int32_t key, int32_t) {
        for (LoginBuyInfoData& buy : world.buys) {
            // A purchase with nothing left gets no answer: a remain of 1 drops to 0 and is told,
            // the next request is passed over.
            if (buy.key != key || buy.remain <= 0) continue;
            --buy.remain;
            tell(MessageType::GC_BUY_DATA, with(world.buys, buyLayout));
            tell(MessageType::GC_REF_MESSAGE, key, buy.remain, buy.max, Long());
        }
    });
}
