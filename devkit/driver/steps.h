#pragma once
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "devkit/driver/Driver.h"
#include "engine/base/geometry.h"

class IView;

// What the steps of a script are made of. A new step is a row in the table of its subject, and a line in Driver.h.
namespace script {

// Called once a frame until it answers true. What it throws fails the script.
using Action = std::function<bool()>;

// Why a step cannot be done now: it is tried again while patience lasts.
struct NotYet : std::runtime_error {
    using runtime_error::runtime_error;
};

// What follows the name of a step. Throws when what is asked for is not there.
class Words {
public:
    explicit Words(const std::string& text) : in_(text) {}
    bool empty() { return (in_ >> std::ws).eof(); }
    std::string word();
    double number();
    engine::Point point() { return {number(), number()}; }
    std::string rest();

private:
    std::istringstream in_;
};

// What the steps of one script share.
struct Run : Driver::Setting {
    bool allows(const std::string& mistake) const;

    std::string account = "ann";     // of the last `login`
    std::set<const IView*> visited;  // the screens that a monkey has seen
    std::vector<std::string> allowed;
    std::set<std::string> unseen;        // paths of `gone` steps that nothing has answered to so far
    std::map<MessageType, int> counted;  // messages, by `sent` steps
    engine::Point finger;                // where it was last
    std::string kept;                    // how a panel looked, by `keep`
    std::string story;                   // what a step has to add when the script fails
};

// Each reads its words before the script begins, and returns what it will do.
using Steps = std::map<std::string, Action (*)(Run& run, Words& words)>;
Steps lookSteps();
Steps touchSteps();
Steps gameSteps();
Steps phoneSteps();
Steps monkeySteps();

Action step(Run& run, const std::string& line);
Action inOrder(std::vector<Action> actions);  // each in frames of its own
Action once(std::function<void()> work);
Action pause(double ms);

bool fitsPattern(std::string_view text, std::string_view pattern);  // "*" stands for any part of the text
void awaitTransitions();                                            // throws NotYet while a panel opens or closes

}  // namespace script
