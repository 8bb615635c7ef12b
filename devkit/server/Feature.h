#pragma once
#include "core/net/ServerMessage.h"
#include "devkit/server/DevServer.h"

// The server's side of one feature: a class in devkit/server/features/, made once with its world file. Its members are
// what it knows of the whole world; what it keeps for each company is in Company::state(). docs/server.md has an example.
class Feature {
public:
    explicit Feature(DevServer& server) : server(server), catalogue(server.catalogue) {}
    virtual ~Feature() = default;

    // `start` is the <company> of the feature's file with that account, else the one with the account "*", else none.
    virtual void found(Company&, const Element& /*start*/) {}
    virtual void login(Company&) {}    // the client has its snapshot; again after every lost connection
    virtual void newDay(Company&) {}   // at midnight, or when it next plays
    virtual void levelUp(Company&) {}  // once for each level
    virtual void everySecond() {}
    virtual void settle(Company&) {}  // after every request and every second, while it is online: the place for red dots
    virtual void whereToGet(Company&, ItemInfoData&) {}  // adds the stages that drop it, or the shop that sells it
    virtual void bought(Company&, int32_t /*key*/, int32_t /*stageId*/) {}  // a CG_BUY was paid; its counter follows

protected:
    using enum MessageType;

    // The answer to a request takes the Company (or, before the login, the Session), then the fields in wire order. Each
    // record, or list of records, among them is read by the next layout.
    template <class Answer, class... Layouts> void on(MessageType id, Answer answer, Layouts... layouts)
    {
        server.addAnswer(id, bind(std::function(answer), layouts...));
    }

    // A console command takes the Words after its name; or a Company and the Words, and then runs for each that is online.
    template <class Run> void command(const std::string& name, const std::string& usage, Run run)
    {
        if constexpr (std::is_invocable_v<Run, Words&>)
            server.addCommand(name, {.usage = usage, .once = run});
        else
            server.addCommand(name, {.usage = usage, .each = run});
    }

    DevServer& server;
    const Catalogue& catalogue;

private:
    template <class Asker, class... Fields, class... Layouts>
    static DevServer::Answer bind(std::function<void(Asker&, Fields...)> answer, Layouts... layouts)
    {
        constexpr bool inPlay = std::is_same_v<Asker, Company>;
        return {inPlay, [=](Session& session, Reader& body) {
                    std::function<void(Fields...)> take = [&](Fields... fields) {
                        if constexpr (inPlay)
                            answer(*session.company(), std::forward<Fields>(fields)...);
                        else
                            answer(session, std::forward<Fields>(fields)...);
                    };
                    parser(take, layouts...)(body);
                }};
    }
};

// After the class: every server makes one, from the server and the root element of the world file of this name.
#define FEATURE(Class, name)                                                                                                     \
    [[maybe_unused]] static const bool enrolled##Class =                                                                         \
        DevServer::enrol(name, typeid(Class), [](DevServer& server, const Element& world) -> std::unique_ptr<Feature> {          \
            return std::make_unique<Class>(server, world);                                                                       \
        });
