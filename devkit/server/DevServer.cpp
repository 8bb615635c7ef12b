/*
 * Runs the game's side of the protocol within the engine's loop. A Client cuts the stream into
 * messages and gives each to hear(), which finds the answer that a feature has registered and then
 * settles the companies that are online. Replies only join the client's queue; Network's callback
 * sends what is due in the loop's turns and calls everySecond() when the clock's second changes.
 * Features enrol by name before a server is made, and the constructor makes them all before it
 * founds companies and opens the port.
 */
#include "devkit/server/DevServer.h"

#include <algorithm>
#include <deque>

#include "devkit/clientTime.h"
#include "devkit/server/Feature.h"
#include "devkit/server/Listening.h"
#include "engine/base/Clock.h"
#include "engine/base/random.h"

struct DevServer::Client : Session, std::enable_shared_from_this<Client> {
    Client(DevServer& server, Listening::Socket socket) : server(server), socket(std::move(socket)) {}

    // A message is its whole length, its id and the body, so a body of 6 bytes is announced as 10,
    // and the longest body is 65531. Nothing is sent here: write() does that once the delay is
    // over. It looks only at the front of the queue, so messages keep their order even when the
    // delay is shortened in between.
    void send(MessageType id, const Bytes& body) override
    {
        if (headSize + body.size() > 0xFFFF) throw std::length_error(messageName(id) + std::string(" is too long"));
        waiting.emplace_back(engine::Clock::now() + server.delay,
                             Writer().u16(uint16_t(headSize + body.size())).s16(int16_t(id)).raw(body).take());
    }

    // Only a mark: write() closes the connection after the queue has run empty, so what was said
    // last still arrives. Requests that come meanwhile are read and dropped.
    void hangUp() override { isEnding = true; }

    // Hands on every message, and calls gone() at the end.
    void listen()
    {
        asio::async_read(socket, asio::buffer(frame.data(), headSize), [self = shared_from_this()](const auto& error, size_t) {
            if (error) return self->gone();
            const size_t length = Reader(self->frame).u16();
            // The length counts the head itself. A smaller one would make the subtraction below
            // wrap around to a huge size.
            if (length < headSize) return self->gone();
            auto body = asio::buffer(self->frame.data() + headSize, length - headSize);
            asio::async_read(self->socket, body, [self, length](const auto& error, size_t) {
                if (error) return self->gone();
                // The reader starts at the head again and skips the length, so that the answer
                // gets it placed just behind the id.
                Reader message(std::span(self->frame).first(length));
                message.u16();
                if (!self->isEnding) self->server.hear(*self, MessageType(message.s16()), message);
                // The next read comes after hear() has returned, because it overwrites the frame
                // that the message is read from.
                self->listen();
            });
        });
    }

    // What is due, as much of it as the system takes.
    void write(bool singleBytes)
    {
        while (!waiting.empty() && waiting.front().first <= engine::Clock::now()) {
            Bytes& bytes = waiting.front().second;
            asio::error_code error;
            const size_t piece = singleBytes ? 1 : bytes.size();
            // The socket does not block, so it may take less than was offered, or nothing. The
            // rest stays at the front of the queue for the next call. With singleBytes each call
            // sends one byte, and a message of 10 bytes takes ten calls.
            const size_t written = socket.write_some(asio::buffer(bytes, piece), error);
            bytes.erase(bytes.begin(), bytes.begin() + ptrdiff_t(written));
            if (bytes.empty()) waiting.pop_front();
            if (error || written < piece || singleBytes) return;
        }
        asio::error_code error;
        if (isEnding && waiting.empty()) socket.shutdown(asio::socket_base::shutdown_both, error);  // and then comes gone()
    }

    static constexpr size_t headSize = 4;
    DevServer& server;
    Listening::Socket socket;
    // Set by Network::visit(); takes the client off the list. It is called from the read handlers,
    // whose self keeps the client alive meanwhile, and not from write(), which runs while the list
    // is being walked.
    std::function<void()> gone;
    // Room for the longest message that a 16-bit length can announce.
    Bytes frame = Bytes(0xFFFF);
    std::deque<std::pair<double, Bytes>> waiting;  // when each may go
    bool isEnding = false;
};

struct DevServer::Network {
    Network(DevServer& server, int port) : server(server), listening(port, [this](auto socket) { visit(std::move(socket)); })
    {
        engine::Loop::instance().poll.add(writing);
    }
    ~Network() { engine::Loop::instance().poll.remove(writing); }

    void visit(Listening::Socket socket)
    {
        auto client = std::make_shared<Client>(server, std::move(socket));
        // A plain pointer, for a shared one within gone would make the client own itself and never
        // end.
        Client* one = client.get();
        client->gone = [this, one] { std::erase_if(clients, [one](const auto& each) { return each.get() == one; }); };
        clients.push_back(client);
        client->listen();
    }

    DevServer& server;
    Listening listening;
    std::vector<std::shared_ptr<Client>> clients;  // they end before it
    int64_t second = now() / 1000;
    engine::Callback<void()> writing = [this] {
        const ClientTime counted(false);
        // Compares whole seconds, so a turn that took from second 41 to 44 brings one call and not
        // three. It comes before the writing, so that its messages can leave in the same turn.
        if (std::exchange(second, now() / 1000) != now() / 1000) guard("development server", [this] { server.everySecond(); });
        for (const auto& client : clients) client->write(server.singleBytes);
    };
};

namespace {

// Days change at midnight in UTC+8. 57'600'000, which is 16:00 UTC on the first day of 1970, plus
// the offset of 28'800'000 is one dayLength: day() gives 1, and startOf(1) leads back to
// 57'600'000.
constexpr int64_t dayLength = 24 * 3600'000, zoneOffset = 8 * 3600'000;

struct Enrolled {
    std::type_index type;
    DevServer::Make make;
};
// The map is made on the first call, since enrol() runs while static objects are initialized, and
// their order across sources is not fixed.
std::map<std::string, Enrolled>& enrolled()
{
    static std::map<std::string, Enrolled> byName;
    return byName;
}

// With what an account starts, by a feature's file.
Element startIn(const Element& file, const std::string& account)
{
    Element anybody;
    for (const Element& start : file.children("company")) {
        if (start.text("account") == account) return start;
        // The search goes on, for an entry with the account's own name wins even if it stands
        // further down. Without either, the element stays empty.
        if (start.text("account") == "*") anybody = start;
    }
    return anybody;
}

}  // namespace

// Returns a value only so that FEATURE can call it as the initializer of a static constant.
bool DevServer::enrol(const char* name, std::type_index type, Make make)
{
    if (!enrolled().emplace(name, Enrolled{type, make}).second) throw std::logic_error(std::string("two features are ") + name);
    return true;
}

// The catalogue is declared, and so made, before world_, and reads the world before it is moved
// away.
DevServer::DevServer(World world, int port)
    : catalogue(world), world_(std::move(world)), chance_(uint32_t(engine::randomReal() * 0x1p32))
{
    for (const Element& start : world_.child("rivals").children("rival")) {
        Company& rival = companies.emplace_back(*this);
        rival.rival = true;
        rival.account = "@" + start.text("key");
        // The rival is in the list already, so the first one gets 9001.
        rival.id = Long(uint64_t(9000 + companies.size()));
        rival.start(start);
    }
    // A feature that an earlier one has asked for exists by now and is not made again. The
    // accounts follow after this loop, because found() tells only the features that have been
    // made.
    for (const auto& [name, one] : enrolled()) feature(one.type);
    const Element accounts = world_.child("accounts");
    for (const Element& start : accounts.children("company"))
        if (start.text("account") != "*") found(start.text("account"));
    // What newcomers start with is read, and so checked, when the first one comes.
    startIn(accounts, "*").putOff();
    for (const auto& [name, one] : features_) startIn(world_.child(name), "*").putOff();
    world_.checkAllRead();
    // Last, so that no client is accepted before the world stands.
    network_ = std::make_unique<Network>(*this, port);
}
DevServer::~DevServer() = default;
int DevServer::port() const { return network_->listening.port(); }

// Made on first use, so that a feature may use another one while it reads its file.
Feature& DevServer::feature(std::type_index type)
{
    for (const auto& [name, one] : enrolled()) {
        if (one.type != type) continue;
        // The empty entry goes in before the feature is made. If two features need each other, the
        // second request finds it still empty and throws, instead of recursing without end.
        const auto [made, isNew] = features_.try_emplace(name);
        if (isNew) made->second = one.make(*this, world_.child(name));
        if (!made->second) throw std::logic_error("the feature " + name + " is needed while it is being made");
        return *made->second;
    }
    throw std::logic_error(std::string("there is no FEATURE for ") + type.name());
}

void DevServer::addAnswer(MessageType id, Answer answer)
{
    if (!answers_.emplace(id, std::move(answer)).second)
        throw std::logic_error(messageName(id) + std::string(" has two answers"));
}

void DevServer::addCommand(const std::string& name, Command command)
{
    if (!commands_.emplace(name, std::move(command)).second) throw std::logic_error("two console commands are " + name);
}

Company* DevServer::find(const std::string& account)
{
    const auto found = std::ranges::find(companies, account, &Company::account);
    return found == companies.end() ? nullptr : &*found;
}

Company* DevServer::find(Long id)
{
    const auto found = std::ranges::find(companies, id, &Company::id);
    return found == companies.end() ? nullptr : &*found;
}

Company& DevServer::rival(const Element& from, const std::string& key)
{
    Company* company = find("@" + key);
    // fail() must not return here, as the pointer is followed next.
    if (!company) from.fail("there is no rival \"" + key + "\"");
    return *company;
}

Company& DevServer::found(const std::string& account)
{
    Company& company = companies.emplace_back(*this);
    // The count includes the new company: the first gets the id 1001 and the fid 88'001'001.
    const auto number = int32_t(1000 + std::ranges::count(companies, false, &Company::rival));
    company.account = company.name = account;
    company.id = Long(uint64_t(number));
    company.fid = 88'000'000 + number;
    const Element own = startIn(world_.child("accounts"), account);
    company.start(own);
    own.checkAllRead();
    for (const auto& [name, feature] : features_) {
        const Element start = startIn(world_.child(name), account);
        feature->found(company, start);
        start.checkAllRead();
    }
    return company;
}

int64_t DevServer::now() { return int64_t(engine::Clock::date()); }
int32_t DevServer::day(int64_t at) { return int32_t((at + zoneOffset) / dayLength); }
int64_t DevServer::startOf(int32_t day) { return day * dayLength - zoneOffset; }
// A count of 0 or less gives 0 and draws no number; 6 gives 0 to 5.
int32_t DevServer::chance(int32_t count) { return count > 0 ? int32_t(chance_() % uint32_t(count)) : 0; }

// Notes the id first, so heard also has requests that are unknown or refused. A Refusal becomes a
// dialog for the client, and settling still follows; other exceptions leave for guard() and skip
// it.
void DevServer::hear(Session& session, MessageType id, Reader& body)
{
    heard.push_back(id);
    guard(messageName(id), [&] {
        const auto answer = answers_.find(id);
        if (answer == answers_.end())
            throw std::runtime_error("the development server does not know the request " + std::to_string(int32_t(id)) + " " +
                                     messageName(id));
        try {
            if (answer->second.inPlay) {
                require(session.company(), "登录已过期，请重新登录");
                // Counts down with each request in play. With declines at 2, the first finds 2 and
                // leaves 1, the second finds 1 and leaves 0, both are refused, and the third
                // passes.
                require(std::exchange(declines, std::max(declines - 1, 0)) == 0, "服务器正忙，请稍后再试");
                session.company()->passTime();
                session.company()->stirred_ |= !isLazy;
            }
            answer->second.run(session, body);
        } catch (const Refusal& refused) {
            // What the answer changed before it refused is told ahead of the dialog.
            if (session.company()) session.company()->tellChanges();
            session.dialog(manners.voice, refused.what(), 4);
        }
        // With late, the changes wait for everySecond().
        if (manners.news != Manners::late) settle();
    });
}

void DevServer::callFeatures(const std::function<void(Feature&)>& hook)
{
    for (const auto& [name, feature] : features_) hook(*feature);
}

// All of them: a request may have changed another company than the one that asked.
void DevServer::settle()
{
    for (Company& company : companies)
        if (company.online()) company.settle();
}

void DevServer::everySecond()
{
    if (isLazy) return;
    for (Company& company : companies)
        if (company.online()) company.passTime();
    callFeatures([](Feature& feature) { feature.everySecond(); });
    settle();
}

// "as test1 dialog 1 0 - hello" runs dialog for test1, even offline, with the rest as its
// arguments. Without "as", a command for companies runs for those online; one without a company
// runs once and pays no heed to the account.
std::string DevServer::command(const std::string& line)
{
    Words words(line);
    std::string name, account;
    try {
        name = words.word();
        if (name == "as") {
            account = words.word();
            name = words.word();
        }
    } catch (const std::invalid_argument&) {
        // A lone "as" would otherwise stay as the name. The empty name leads to the list of
        // commands.
        name = "";
    }
    const auto found = commands_.find(name);
    if (found == commands_.end()) {
        std::string known = "as ACCOUNT COMMAND (for that company, not for all that are online)\n";
        for (const auto& [each, command] : commands_) known += each + " " + command.usage + "\n";
        return known;
    }
    const Command& command = found->second;
    const std::string arguments = words.rest();
    try {
        bool done = bool(command.once);
        if (Words all(arguments); done) command.once(all);
        for (Company& company : companies) {
            if (!command.each || !(account.empty() ? company.online() : company.account == account)) continue;
            // Reading uses the words up, so each company gets them afresh.
            Words all(arguments);
            company.stirred_ = true;
            command.each(company, all);
            done = true;
        }
        settle();
        return done ? "" : "There is no such company, or nobody is playing.\n";
    } catch (const std::invalid_argument&) {
        return name + " " + command.usage + "\n";
    } catch (const Refusal& refused) {
        return refused.what() + std::string("\n");
    }
}

// The dialog must be queued after the clearing, or it would go as well. hangUp() on a client
// leaves the list as it is, so the loop may call it.
void DevServer::kick(const std::string& why)
{
    for (const auto& client : network_->clients) {
        client->play(nullptr);
        client->waiting.clear();
        client->dialog(manners.voice, why, 4);
        client->hangUp();
    }
}

// Cuts off at once, and what is still queued is lost. Closing ends the pending read, whose handler
// calls gone() later and then finds nothing to remove.
void DevServer::hangUp()
{
    for (const auto& client : network_->clients) {
        client->play(nullptr);
        client->socket.close();
    }
    network_->clients.clear();
}
