/*
 * Runs debug commands that come in as text lines, from the chat through runIfCommand() or from the
 * remote log through receive(). Both ways end in clientDebugCmd(), which compares the first word
 * and takes the next two as arguments. Lines of the remote log without the prefix may instead be
 * posted to the world chat or passed to the battle harness.
 */
#include "features/console/TestMain.h"

#include "core/load/LoadManager.h"
#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/utils/StringUtils.h"
#include "engine/display/Stage.h"
#include "features/chat/ChatMessage.h"
#include "features/chat/ChatMsgData.h"
#include "features/console/BattleTest.h"
#include "features/guide/GuideManager.h"
#include "features/pve/PveController.h"

namespace {
constexpr char defaultLogHost[] = "127.0.0.1", defaultLogPort[] = "8181";
constexpr int32_t campaignGuide = 1001;

// Commands arrive in lower case, but the files of stories begin with a capital.
std::string storyIdOf(std::string word)
{
    // "///story C_1" arrives here as "c_1" and leaves as "C_1".
    if (word.starts_with("c_")) word[0] = 'C';
    return word;
}
}  // namespace

// Like the remote log that it listens to, it outlasts the return to login.
TestMain& TestMain::Instance()
{
    static const auto& console = *new Ref<TestMain>(make<TestMain>());
    return *console;
}

// True says that the prefix was there, not that the command is known. Arguments are lowered along
// with the command, so "///SEND Hello" sends "hello"; bytes outside A to Z stay as they are.
bool TestMain::runIfCommand(std::string_view line)
{
    if (!line.starts_with(DEBUG_CMD_PREFIX)) return false;
    std::string command(line.substr(DEBUG_CMD_PREFIX.size()));
    for (char& letter : command)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    clientDebugCmd(StringUtils::split(command, ' '));
    return true;
}

void TestMain::clientDebugCmd(std::vector<std::string> words)
{
    words.resize(3);  // what is missing is empty
    const std::string& command = words[0];
    if (command == "logopen") Log::isDebug(true);
    if (command == "logclose") Log::isDebug(false);
    if (command == "fastnet") fastConnectNet();
    if (command == "send") sendNet(words[1]);
    if (command == "logconn") connectNet(words[1], words[2]);
    if (command == "fps") engine::Stage::instance().showStatistics(true);
    if (command == "debug") Resource::settings.DEBUG = !Resource::settings.DEBUG;
    if (command == "ttt") testCampaignGuide();
    if (command == "story") GuideManager::readyStory(storyIdOf(words[1]));
    if (command == "guide") restartGuide(toInt(toNumber(words[1])));
}

void TestMain::connectNet(const std::string& host, const std::string& port)
{
    // Without a host nothing is opened, while a host alone gets the default port. Lines that come
    // back over this connection go to receive().
    if (!host.empty()) Log::openNet(host, port.empty() ? defaultLogPort : port, {this, &TestMain::receive});
}

void TestMain::fastConnectNet() { connectNet(defaultLogHost, defaultLogPort); }
void TestMain::sendNet(const std::string& text) { Log::net(text); }

void TestMain::receive(const std::string& line)
{
    if (runIfCommand(line)) return;
    // The line goes to the chat whole, with its exclamation mark.
    if (line.starts_with('!')) return ChatCGMessage::CG_CHAT_MESSAGE(ChatConst::CHANNEL_WORLD, line, Long());
    const std::vector<std::string> words = StringUtils::split(line, ' ');
    // The word "battle" itself is dropped: "battle ls 1 0" hands over "ls", "1" and "0". Case is
    // kept here, since the lowering happens in runIfCommand() only.
    if (!words.empty() && words[0] == "battle") BattleTest::cmdHandle({words.begin() + 1, words.end()});
}

void TestMain::testCampaignGuide()
{
    Controller::pve().enterMap({}, PveConst::BACK_TO_TOWN);
    restartGuide(campaignGuide);
}

// The guide's file is loaded again for each restart, so edits to it can be tried without leaving
// the game.
void TestMain::restartGuide(int32_t id)
{
    // Set before the load, as the callback reads it when the file arrives. If a second restart
    // comes before that, both callbacks start the later id.
    guideId_ = id;
    const auto start = [this](FileItem& file) {
        // The new tree must be in place before the guide manager is set up and told to begin.
        Resource::guide = file.xml;
        GuideManager::init("");
        GuideManager::readyGuide(guideId_, true);
    };
    LoadManager::Instance().loadFile(URLConst::getGuide(), {this, start});
}
