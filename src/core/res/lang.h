#pragma once
#include <optional>

#include "core/names.h"

// The texts that a player sees, by key, and the names that new players are offered.

namespace Resource {

void addlangRes(const Xml& root);  // a key that is defined again takes the later text
void addSingLang(const std::string& key, std::string text);

// The text with "{0}", "{1}", ... replaced. Without a text the answer is `otherwise`, or the key itself.
std::string getLang(std::string_view key, const std::vector<Value>& args = {}, std::string_view otherwise = "");
std::optional<std::string> getLangKey(std::string_view text);  // one of those that have this text

void addNamesRes(std::string_view json);  // two lists: how names begin and how they end
std::string getRandomName();              // "" without names

}  // namespace Resource

using Resource::getLang;
