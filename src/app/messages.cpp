/*
 * Gathers the message descriptions of the features into one list. Each FEATURE line declares a
 * function at the place of use and appends what it returns, so the file includes no feature
 * header; a class named here whose function is defined nowhere fails at link time.
 */
#include "core/net/Data.h"

// What DEFINE_MESSAGES has defined in the feature's own source.
#define FEATURE(Class)                                                                                                           \
    extern ServerMessage make##Class();                                                                                          \
    all.push_back(make##Class())

// Every feature that hears the server, one a line.
std::vector<ServerMessage> Data::serverMessages()
{
    std::vector<ServerMessage> all;
    // Expands to two statements: makeActivityGCMessage() is declared, then called. It therefore
    // needs a braced block around it.
    FEATURE(ActivityGCMessage);
    FEATURE(ArenaGCMessage);
    FEATURE(BonusGCMessage);
    FEATURE(ChargeGCMessage);
    FEATURE(ChatGCMessage);
    FEATURE(CommonGCMessage);
    FEATURE(CompanyGCMessage);
    FEATURE(GoldGCMessage);
    FEATURE(GuildGCMessage);
    FEATURE(ItemGCMessage);
    FEATURE(LoginGCMessage);
    FEATURE(MailGCMessage);
    FEATURE(PlayerGCMessage);
    FEATURE(PveGCMessage);
    FEATURE(RaidweekGCMessage);
    FEATURE(RankGCMessage);
    FEATURE(SecrGCMessage);
    FEATURE(ShopGCMessage);
    FEATURE(SignGCMessage);
    FEATURE(TaskGCMessage);
    FEATURE(TodoGCMessage);
    FEATURE(TowerGCMessage);
    return all;
}
