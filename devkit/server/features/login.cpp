/*
 * Brings a client into play in two steps. A login by publisher or by password goes through admit,
 * which hands out a token for the account's company, founding one for an unknown account. start
 * then trades the token for the company, ties it to the session and sends the snapshot.
 */
#include "devkit/server/Feature.h"

namespace {

// The way into play.
class Login : public Feature {
public:
    Login(DevServer& server, const Element&) : Feature(server)
    {
        on(CG_SNS_LOGIN, [this](Session& session, std::string user, std::string token, std::string) {
            const Company* known = this->server.find(user);  // the publisher vouches for its user
            require(!token.empty(), "登录已过期，请重新登录");
            // Passes on the stored password so that the comparison in admit succeeds for a known
            // user.
            admit(session, user, known ? known->password : "");
        });
        on(CG_PLAYER_LOGIN, [this](Session& session, std::string account, std::string password, int32_t, int32_t) {
            admit(session, account, password);
        });
        on(CG_START_GAME, [this](Session& session, std::string token) { start(session, token); });
        on(CG_PING, [](Session& session) { session.tell(GC_PING, seconds()); });
    }

private:
    static int32_t seconds() { return int32_t(DevServer::now() / 1000); }

    void admit(Session& session, const std::string& account, const std::string& password)
    {
        // A refusal text set on the server turns every login away with that text.
        require(server.refusal.empty(), server.refusal);
        Company* known = server.find(account);
        // The test for emptiness must precede the look at the first character. An unknown account
        // passes with whatever password, as does a known one that has none stored.
        require(!account.empty() && account[0] != '@' && (!known || known->password.empty() || known->password == password),
                "账号或密码错误");
        const std::string token = "token " + std::to_string(server.heard.size());
        tokens_[token] = known ? known : &server.found(account);
        session.tell(GC_GAME_TOKEN, token, seconds());
    }

    void start(Session& session, const std::string& token)
    {
        require(tokens_.contains(token), "登录已过期，请重新登录");
        // Extracting removes the token, so it works once.
        Company& company = *tokens_.extract(token).mapped();
        // Sent before play ties the company to the new session, and skipped when the same session
        // starts again.
        if (session.company() != &company) company.dialog(server.manners.voice, "这个账号在别处登录了", 4);
        session.play(&company);
        company.tellSnapshot();
    }

    std::map<std::string, Company*> tokens_;
};
FEATURE(Login, "login")

}  // namespace
