#pragma once
#include "features/guild/records.h"
#include "layouts/guild_log.h"
#include "widgets/AnsweredScreen.h"

class GuildLogPanel : public DialogPanel<GuildLogBasePanel> {
public:
    void setData(const std::vector<LogInfoData>& logList);

private:
    void configUI() override;
};

// What has happened in the guild, in the server's order, with a header wherever the date changes.
class GuildLogView : public AnsweredScreen<GuildLogPanel, std::vector<LogInfoData>> {
    void request() override;
};
