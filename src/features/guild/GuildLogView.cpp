/*
 * Shows the guild's log as one list with two kinds of row. setData() walks through the entries
 * once and puts a CellStyleData header before an entry whose local date differs from that of the
 * entry before it. BcGuildLogCell tells the two apart by the row's type and shows either the date
 * or the time and text.
 */
#include "features/guild/GuildLogView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/guild/GuildMessage.h"
#include "widgets/parts.h"

DEFINE_SCREEN(guildLogView, GuildLogView)

namespace {

class BcGuildLogCell : public BcGuildLogBaseCell {
    // Depends on what fill() has made visible, so it holds for a row only after that row's fill.
    double height() const override { return guildLogDate->visible() ? guildLogDate->height() : logText->height(); }

    void fill(const Value& row) override
    {
        const auto* header = row.is<CellStyleData>();
        guildLogDate->visible(header);
        setVisible(!header, logTime, logText);
        if (header) return guildLogDate_logDate->text(getLang("lang_67", {header->data["month"], header->data["day"]}));

        const auto& line = row.as<LogInfoData>();
        logTime->text(StringUtils::milliSecondToString(line.logtime.toNumber()));
        logText->text(line.content);
        // Set to 0 so that the height of an earlier text doesn't count in the measuring; bounds of
        // 40.2 then give 41, unless the time label is taller.
        logText->height(0);
        logText->height(std::max(logTime->height(), std::ceil(logText->textBounds().height)));
    }
};

}  // namespace

void GuildLogView::request() { ask(GuildCGMessage::CG_GUILD_LOG, NotificationConst::NOTIFY_OPEN_GUILD_LOG_PANEL); }

void GuildLogPanel::configUI() { baseMain_logList->setCellRender<BcGuildLogCell>(); }

void GuildLogPanel::setData(const std::vector<LogInfoData>& logList)
{
    Value rows = Value::list();
    std::optional<std::tm> before;
    for (const LogInfoData& line : logList) {
        const std::tm date = StringUtils::localTime(line.logtime.toNumber());
        // The year is compared too, as the same day a year later can have an equal tm_yday. The
        // first entry, with no date before it, gets a header as well.
        if (!before || before->tm_yday != date.tm_yday || before->tm_year != date.tm_year)
            rows.push(Value::of(CellStyleData{Value::map({{"month", date.tm_mon + 1}, {"day", date.tm_mday}})}));
        rows.push(Value::of(line));
        before = date;
    }
    baseMain_logList->dataProvider(rows);
    baseMain_empty->visible(logList.empty());
}
