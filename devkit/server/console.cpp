/*
 * Runs the commands typed into the server's console. DevServer::command takes the first word of a
 * line, looks it up in a table and passes the stream, now standing behind the name, to that
 * entry's handler. Handlers parse their own words and then send a message through the server or
 * change one of its settings. A required word that is missing or malformed ends the handler by an
 * exception, which becomes the usage text.
 */
#include <sstream>

#include "devkit/server/DevServer.h"
#include "model/items.h"
#include "model/properties.h"

namespace {

struct Command {
    const char* name;
    const char* arguments;
    void (*run)(DevServer& server, std::istream& words);
};

// Reads from left to right. The check comes after the last word, so on failure the earlier
// variables may already be filled; handlers therefore read everything required before they act.
template <class... Words> void read(std::istream& from, Words&... words)
{
    if (!(from >> ... >> words)) throw std::invalid_argument("something is missing");
}

// Skips the blanks before the text but keeps those within it. It gives an empty text at the end of
// the line instead of throwing.
std::string rest(std::istream& words)
{
    std::string text;
    std::getline(words >> std::ws, text);
    return text;
}

// The handlers capture nothing, which is what lets them convert to the plain function pointer in
// Command.
const Command commands[] = {
    {"property", "KEY VALUE [SECRETARY]",
     [](DevServer& server, std::istream& words) {
         int32_t key;
         std::string value;
         uint64_t owner = 0;
         read(words, key, value);
         // Read outside of read() because it is optional: when it is missing, the extraction fails
         // quietly and the owner stays 0.
         words >> owner;
         // The value itself picks the message: one that toNumber turns into a number goes out as
         // an integer property, any other as a string.
         if (double number = toNumber(value); !std::isnan(number))
             server.tell(MessageType::GC_PROPERTY_INT, Long(owner),
                         with(std::vector<KeyValuePairData>{{key, toInt(number)}}, keyValueLayout));
         else
             server.tell(MessageType::GC_PROPERTY_STR, Long(owner),
                         with(std::vector<KeyValuePairStrData>{{key, value}}, keyValueLayout));
     }},
    {"dialog", "HOW BUTTONS TAG TEXT (how: 0 a toast, 1 a dialog, 2 and 3 a question, 4 a broadcast)",
     [](DevServer& server, std::istream& words) {
         int32_t showType, option;
         std::string tag;
         read(words, showType, option, tag);
         server.dialog(showType, rest(words), option, tag);
     }},
    {"building", "ID OPEN",
     [](DevServer& server, std::istream& words) {
         int32_t id, open;
         read(words, id, open);
         for (LoginFunctionInfoData& function : server.world.login.functions) {
             if (function.id != id) continue;
             // The server's own login data is changed as well, not just the message sent. An
             // unknown id matches nothing and sends nothing.
             function.right = open;
             server.tell(MessageType::GC_LOGIN_UPDATE, with(function, functionLayout));
         }
     }},
    {"counter", "KEY LEFT MAX [TIME]",
     [](DevServer& server, std::istream& words) {
         int32_t key, left, max;
         uint64_t time = 0;
         read(words, key, left, max);
         words >> time;
         server.tell(MessageType::GC_REF_MESSAGE, key, left, max, Long(time));
     }},
    {"reward", "TYPE VALUE COUNT",
     [](DevServer& server, std::istream& words) {
         RewardSimpleInfoData reward;
         read(words, reward.type, reward.val, reward.cnt);
         server.tell(MessageType::GC_REWARD_MESSAGE, with(std::vector{reward}, rewardLayout), 0);
     }},
    {"notice", "KEY VALUE",
     [](DevServer& server, std::istream& words) {
         LoginCommonInfoData notice;
         read(words, notice.key, notice.value);
         server.tell(MessageType::GC_NOTICE_LIST, with(std::vector{notice}, noticeLayout));
     }},
    {"refuse", "[TEXT] (without a text logins are accepted again)",
     [](DevServer& server, std::istream& words) { server.refusal = rest(words); }},
    {"close", "", [](DevServer& server, std::istream&) { server.hangUp(); }},
    {"delay", "MS", [](DevServer& server, std::istream& words) { read(words, server.delay); }},
    {"bytes", "1 or 0 (whether answers come byte by byte)",
     [](DevServer& server, std::istream& words) { read(words, server.singleBytes); }},
};

}  // namespace

// Returns an empty text on success, the usage after bad arguments, and the list of all commands
// for an unknown name or an empty line. Exceptions other than invalid_argument pass on to the
// caller.
std::string DevServer::command(const std::string& line)
{
    std::istringstream words(line);
    std::string name, known;
    words >> name;
    for (const Command& command : commands) {
        // Collected along the way; it is complete only when no name has matched, which is the only
        // case that returns it.
        known += std::string(command.name) + " " + command.arguments + "\n";
        if (name != command.name) continue;
        try {
            command.run(*this, words);
            return "";
        } catch (const std::invalid_argument&) {
            return name + " " + command.arguments + "\n";
        }
    }
    return known;
}
