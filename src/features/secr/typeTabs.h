#pragma once
#include "core/names.h"
#include "model/SecrConst.h"

// Those whom a tab of "secr_tabs" shows: the first shows all, each further one a type.
inline std::vector<Value> secretariesOfTab(std::vector<Value> secretaries, int tab)
{
    std::erase_if(secretaries, [tab](const Value& her) { return tab > 0 && her[SecrConst::SECRTYPE].integer() != tab - 1; });
    return secretaries;
}
