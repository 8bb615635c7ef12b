/*
 * Holds the texts and the two halves of random names in tables that the whole file shares. The add
 * functions fill them from XML and JSON, with later entries replacing earlier ones, while getLang
 * and getRandomName only read. getLangKey goes the other way, from a text to its key, by searching
 * the table.
 */
#include "core/res/lang.h"

#include <map>
#include <nlohmann/json.hpp>

#include "core/utils/StringUtils.h"
#include "engine/base/mistakes.h"
#include "engine/base/random.h"

namespace {

std::map<std::string, std::string, std::less<>> texts;
std::vector<std::string> names[2];

// Layouts also give numbers and signs, which stand for themselves.
bool isKey(std::string_view text) { return !text.empty() && std::isalpha(static_cast<unsigned char>(text[0])); }

}  // namespace

void Resource::addlangRes(const Xml& root)
{
    for (const Xml& entry : root.children()) {
        std::string text = entry["text"];
        addSingLang(entry.name(), text.empty() ? entry.text() : text);
    }
}

void Resource::addSingLang(const std::string& key, std::string text) { texts[key] = std::move(text); }

std::string Resource::getLang(std::string_view key, const std::vector<Value>& args, std::string_view otherwise)
{
    auto found = texts.find(key);
    // Only a missing key that begins with a letter and comes without otherwise is noted; "12" or
    // "+" is silently given back as it is.
    if (found == texts.end() && otherwise.empty() && isKey(key)) engine::noteMistake("No language file has the key", key);
    std::string text = found == texts.end() ? "" : StringUtils::format(found->second, args);
    // A key whose text is empty gets the same answer as an unknown one.
    if (!text.empty()) return text;
    return std::string(otherwise.empty() ? key : otherwise);
}

std::optional<std::string> Resource::getLangKey(std::string_view text)
{
    // The map is sorted by key, so of two keys with the same text the smaller is found.
    // Placeholders such as "{0}" are compared unreplaced.
    for (const auto& [key, its] : texts) {
        if (its == text) return key;
    }
    return {};
}

void Resource::addNamesRes(std::string_view json)
{
    auto lists = nlohmann::json::parse(json);  // skips a byte-order mark
    // at throws when the JSON holds fewer than two lists.
    for (size_t i : {0, 1}) names[i] = lists.at(i).get<std::vector<std::string>>();
}

std::string Resource::getRandomName()
{
    std::string name;
    for (const auto& parts : names) {
        if (parts.empty()) return "";
        // randomReal has to stay below 1: with 4 parts, 0.99 gives index 3, while 1 would give 4,
        // past the end.
        name += parts[size_t(engine::randomReal() * double(parts.size()))];
    }
    return name;
}
