/*
 * Gives a tester commands that disturb the server or send the client messages of their choosing.
 * The first group sets switches on the server or cuts the connection; the second mostly sends a
 * message straight to a company without changing what the server knows, so client and server may
 * disagree afterwards. The world file's manners go through the same parser as the command, so both
 * accept the same words.
 */
#include "devkit/server/Feature.h"
#include "model/items.h"
#include "model/properties.h"

namespace {

// Commands that make trouble, and commands that only say something to the client, whether it is true or not.
class Console : public Feature {
public:
    Console(DevServer& server, const Element& world) : Feature(server)
    {
        // A named variable, because setManners takes the words by reference and uses them up. An
        // unknown word in the world file throws out of this constructor.
        Words manners(world.text("manners", ""));
        setManners(manners);
        addTrouble();
        addSayings();
    }

private:
    void addTrouble()
    {
        command("refuse", "[TEXT] (logins; without a text they are accepted again)",
                [this](Words& words) { server.refusal = words.rest(); });
        // Replaces the count still running: 0, or a negative number, which is raised to 0, ends
        // the refusals.
        command("decline", "N (the next N requests are refused)",
                [this](Words& words) { server.declines = std::max(words.number(), 0); });
        command("close", "(hangs up)", [this](Words&) { server.hangUp(); });
        command("kick", "TEXT (says it, and hangs up)", [this](Words& words) { server.kick(words.rest()); });
        command("delay", "MS", [this](Words& words) { server.delay = words.next<double>(); });
        command("bytes", "1 or 0 (whether answers come byte by byte)",
                [this](Words& words) { server.singleBytes = words.number() != 0; });
        command("manners",
                "[after|late] [replace] [single] [toast|question] (what the protocol leaves to a server; docs/server.md)",
                [this](Words& words) { setManners(words); });
    }

    void setManners(Words& words)
    {
        // Starts from the defaults and not from the manners in force, so what is not named is
        // reset: "late single" followed by "toast" leaves neither late nor single.
        DevServer::Manners manners;
        // Of words that set the same field the last one wins: "after late" means late.
        while (words.more()) {
            const std::string word = words.word();
            if (word == "after")
                manners.news = manners.after;
            else if (word == "late")
                manners.news = manners.late;
            else if (word == "replace")
                manners.replaces = true;
            else if (word == "single")
                manners.single = true;
            else if (word == "toast")
                manners.voice = 0;
            else if (word == "question")
                manners.voice = 2;
            else
                throw std::invalid_argument("there are no manners called " + word);
        }
        // Assigned only when each word was understood; an unknown one throws above and leaves the
        // old manners in place.
        server.manners = manners;
    }

    void addSayings()
    {
        command("templates", "(an old message, whose body the client does not read)",
                [](Company& company, Words&) { company.tell(GC_LEADER_GENERAL_TMPL_LIST); });
        command("property", "KEY VALUE [SECRETARY]", [](Company& company, Words& words) {
            const int32_t key = words.number();
            const std::string value = words.word();
            // Without a third word the owner is 0.
            const Long owner(uint64_t(words.number(0)));
            // The look of the value picks the message: 12 goes out as an integer property, abc as
            // a text one. Nothing is stored on the server.
            if (const double number = toNumber(value); !std::isnan(number))
                company.tell(GC_PROPERTY_INT, owner, with(std::vector<KeyValuePairData>{{key, toInt(number)}}, keyValueLayout));
            else
                company.tell(GC_PROPERTY_STR, owner, with(std::vector<KeyValuePairStrData>{{key, value}}, keyValueLayout));
        });
        command("dialog", "HOW BUTTONS TAG TEXT (how: 0 a toast, 1 a dialog, 2 and 3 a question, 4 a broadcast)",
                [](Company& company, Words& words) {
                    const int32_t showType = words.number(), buttons = words.number();
                    const std::string tag = words.word();
                    company.dialog(showType, words.rest(), buttons, tag);
                });
        command("building", "ID OPEN", [this](Company& company, Words& words) {
            const int32_t id = words.number(), open = words.number();
            // The loop variable is a copy, so `right` changes in the message and not in the
            // catalogue. An id that no building has sends nothing.
            for (LoginFunctionInfoData building : catalogue.buildings) {
                building.right = open;
                if (building.id == id) company.tell(GC_LOGIN_UPDATE, with(building, functionLayout));
            }
        });
        command("counter", "KEY LEFT MAX [TIME]", [](Company& company, Words& words) {
            const int32_t key = words.number(), left = words.number(), max = words.number();
            company.tell(GC_REF_MESSAGE, key, left, max, Long(words.more() ? words.next<uint64_t>() : 0));
        });
        command("reward", "TYPE VALUE COUNT", [](Company& company, Words& words) {
            // Inside braces the initializers run from left to right, so the three words are read
            // in the order the help gives.
            const RewardSimpleInfoData reward{.type = words.number(), .val = words.number(), .cnt = words.number()};
            company.tell(GC_REWARD_MESSAGE, with(std::vector{reward}, rewardLayout), 0);
        });
        command("notice", "KEY VALUE", [](Company& company, Words& words) {
            const int32_t key = words.number();
            // Only 1 switches the dot on; other numbers switch it off. Unlike its neighbours, this
            // changes the company's own state.
            company.dots[key] = words.number() == 1;
        });
    }
};
FEATURE(Console, "console")

}  // namespace
