#pragma once
#include <functional>
#include <list>
#include <random>

#include "devkit/server/Company.h"
#include "devkit/server/Words.h"
#include "devkit/server/World.h"

class Feature;

// The game server for development and tests. It keeps the companies and hands each request to the feature that answers
// it (Feature.h). It listens on loopback only and knows nothing of safety or load.
//
//     DevServer server(World("devkit/server/world"));
//     server.command("dialog 1 0 - hello");
class DevServer {
public:
    explicit DevServer(World world, int port = 0);  // 0: one that is free; throws what is wrong with the world
    ~DevServer();
    int port() const;

    const Catalogue catalogue;
    std::list<Company> companies;  // the rivals first
    Company* find(const std::string& account);
    Company* find(Long id);
    Company& rival(const Element& from, const std::string& key);  // that a world file names, or its complaint
    Company& found(const std::string& account);                   // a new company

    // What one feature offers to the others are the public members of its class.
    template <class Class> Class& feature() { return static_cast<Class&>(feature(typeid(Class))); }
    void callFeatures(const std::function<void(Feature&)>& hook);

    static int64_t now();                    // ms since 1970
    static int32_t day(int64_t at = now());  // days since 1970, which begin at midnight in China
    static int64_t startOf(int32_t day);
    int32_t chance(int32_t count);  // from 0 to count - 1; the client's --seed decides

    void hear(Session& session, MessageType id, Reader& body);
    std::string command(const std::string& line);  // what the console takes; answers "" or what is wrong
    std::vector<MessageType> heard;                // from all clients

    // Trouble on purpose.
    void hangUp();
    void kick(const std::string& why);  // says it, and hangs up
    std::string refusal;                // logins are refused with this text
    int32_t declines = 0;               // so many requests are refused
    double delay = 0;                   // ms before every answer
    bool singleBytes = false;           // answers come byte by byte
    bool isLazy = false;                // time alone does nothing, and staff and bag are compared only after a gain or a loss

    // What the protocol leaves to a server.
    struct Manners {
        enum { before, after, late } news = before;  // when a client hears what its request has changed: late, within a second
        bool replaces = false;                       // a secretary's record, instead of updating it
        bool single = false;                         // one record a message
        int32_t voice = 1;                           // refuses and says farewell by a toast 0, a dialog 1, a question 2 or 3
    } manners;

    using Make = std::unique_ptr<Feature> (*)(DevServer&, const Element&);
    static bool enrol(const char* name, std::type_index type, Make make);

private:
    friend class Feature;
    struct Answer {
        bool inPlay;
        std::function<void(Session&, Reader&)> run;
    };
    struct Command {
        std::string usage;
        std::function<void(Words&)> once;
        std::function<void(Company&, Words&)> each;
    };
    void addAnswer(MessageType id, Answer answer);
    void addCommand(const std::string& name, Command command);
    Feature& feature(std::type_index type);
    void settle();
    void everySecond();

    World world_;
    std::mt19937 chance_;
    std::map<MessageType, Answer> answers_;
    std::map<std::string, Command> commands_;
    std::map<std::string, std::unique_ptr<Feature>> features_;
    struct Client;
    struct Network;
    std::unique_ptr<Network> network_;
};
