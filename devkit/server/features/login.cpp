#include "devkit/server/Feature.h"

namespace {

// The way into play, and what the client is told there.
class Login : public Feature {
public:
    Login(DevServer& server, const Element& world) : Feature(server)
    {
        READ(world.child("rules"), snapshot_, phyBuyCur, phyBuyMax, phyInterval, sweepNeedLevel);
        beatdownLimit_ = world.child("rules").number("beatdownLimit");
        for (Element from : world.children("building"))
            READ(from, snapshot_.functions.emplace_back(), id, name, icon, right, visable, x, y, openLevel);
        for (Element from : world.children("power")) READ(from, snapshot_.pbpis.emplace_back(), key, val);
        for (Element from : world.children("buy")) READ(from, buys_.emplace_back(), key, remain, max);

        on(CG_SNS_LOGIN,
           [this](Session& session, std::string user, std::string, std::string) { admit(session, "sns:" + user, ""); });
        on(CG_PLAYER_LOGIN, [this](Session& session, std::string account, std::string password, int32_t, int32_t) {
            admit(session, account, password);
        });
        on(CG_START_GAME, [this](Session& session, std::string token) { start(session, token); });
        on(CG_PING, [](Session& session) { session.tell(GC_PING, seconds()); });

        const std::vector<int32_t> none;
        on(CG_ITEM_ENTER, [=](Company& company) { company.tell(GC_ITEM_DATA_LIST, none); });
        on(CG_SECR_DATA_LIST, [=](Company& company) { company.tell(GC_SECR_DATA_LIST, Long(), none); });
        on(CG_TASK_ENTER, [](Company&) {});
        on(CG_DIALOG_MESSAGE, [](Company&, int32_t, std::string) {});
        on(CG_NOTICE_CANCEL, [](Company&, int32_t) {});
        on(CG_BUY, [this](Company& company, int32_t key, int32_t) {
            for (LoginBuyInfoData& buy : buys_) {
                if (buy.key != key || buy.remain <= 0) continue;
                --buy.remain;
                company.tell(GC_BUY_DATA, with(buys_, buyLayout));
                company.tell(GC_REF_MESSAGE, key, buy.remain, buy.max, Long());
            }
        });
        command("building", "ID OPEN", [this](Company& company, Words& words) {
            const int32_t id = words.number(), open = words.number();
            for (LoginFunctionInfoData function : snapshot_.functions) {
                function.right = open;
                if (function.id == id) company.tell(GC_LOGIN_UPDATE, with(function, functionLayout));
            }
        });
    }

private:
    static int32_t seconds() { return int32_t(DevServer::now() / 1000); }

    void admit(Session& session, const std::string& account, const std::string& password)
    {
        require(server.refusal.empty(), server.refusal);
        Company* known = server.find(account);
        require(!account.empty() && (!known || known->password.empty() || known->password == password), "账号或密码错误");
        const std::string token = "token " + std::to_string(server.heard.size());
        tokens_[token] = known ? known : &server.found(account);
        session.tell(GC_GAME_TOKEN, token, seconds());
    }

    void start(Session& session, const std::string& token)
    {
        require(tokens_.contains(token), "登录已过期，请重新登录");
        Company& company = *tokens_.extract(token).mapped();
        if (session.company() != &company) company.alert("这个账号在别处登录了");
        session.play(&company);

        LoginData snapshot = snapshot_;
        snapshot.human = company;
        snapshot.vipLevel = company.vipLevel;
        snapshot.isFirstLogin = company.guidesDone;
        snapshot.phyNextTime = Long(uint64_t(seconds()) * 1000 + uint64_t(snapshot.phyInterval));
        company.tell(GC_LOGIN_DATA, with(snapshot, loginLayout));
        company.tell(GC_LOGIN_CONSTS, beatdownLimit_);
        company.tell(GC_BUY_DATA, with(buys_, buyLayout));
        company.tell(GC_NOTICE_LIST, with(std::vector<LoginCommonInfoData>{{3, 1}, {10, 1}}, noticeLayout));
        server.welcome(company);
    }

    LoginData snapshot_;  // what is the same for all
    int32_t beatdownLimit_ = 0;
    std::vector<LoginBuyInfoData> buys_;
    std::map<std::string, Company*> tokens_;
};
FEATURE(Login, "login")

}  // namespace
