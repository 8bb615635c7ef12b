#pragma once
#include "model/login.h"

// What the development server knows: one player's company, and the town around it. Read from a file,
// changed by tests and the console, gone when the server ends.
struct World {
    std::map<std::string, std::string> passwords;  // by account; an unknown account may use any
    LoginData login;
    int32_t beatdownLimit = 0;
    std::vector<LoginBuyInfoData> buys;
    std::vector<LoginEnchantInfoData> enchants;
    std::vector<LoginCommonInfoData> notices;

    static World read(const std::string& file);  // throws std::runtime_error with what is wrong
};
