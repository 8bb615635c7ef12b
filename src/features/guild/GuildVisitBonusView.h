#pragma once
#include "features/guild/records.h"
#include "layouts/guild_visitBonus.h"
#include "widgets/AnsweredScreen.h"

class GuildVisitBonusPanel : public DialogPanel<GuildVisitBonusBasePanel> {
public:
    void setData(const VisitBonus& bonus);

private:
    void configUI() override;
    void claim();
};

// What the visits of others have earned the player.
class GuildVisitBonusView : public AnsweredScreen<GuildVisitBonusPanel, VisitBonus> {
    void request() override;
};
