#pragma once
#include "core/names.h"

// The developer's console: lines typed into the chat, and what the remote log says. docs/console.md lists the commands.
class TestMain : public engine::Object {
public:
    static constexpr std::string_view DEBUG_CMD_PREFIX = "///";
    static TestMain& Instance();

    bool runIfCommand(std::string_view line);  // false: it lacks the prefix
    void clientDebugCmd(std::vector<std::string> words);

    void connectNet(const std::string& host, const std::string& port);
    void fastConnectNet();
    void sendNet(const std::string& text);
    void receive(const std::string& line);  // of the remote log

private:
    void testCampaignGuide();
    void restartGuide(int32_t id);

    int32_t guideId_ = 0;  // while the tutorial's file loads
};
