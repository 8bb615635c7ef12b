/*
 * Shows another company's arena figures and its defending team in a prompt. The view only passes
 * the company on, and the panel fills its texts and its team from it.
 */
#include "features/arena/TipsArenaCharView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "layouts/tips_arenaChar.h"
#include "widgets/Team.h"

DEFINE_SCREEN(arenaCompanyTips, TipsArenaCharView)

class TipsArenaCharPanel : public PromptPanel<TipsArenaCharBasePanel> {
public:
    void setData(const CompanyInfoData& company)
    {
        make<SecretaryHeadProxy>(faceGroup)->setData(company);
        companyName->text(company.name);
        companyLevel->text(getLang("tipsLevel", {company.level}));
        rankNum->text(std::to_string(company.rank));
        winTimes->text(std::to_string(company.winCnt));
        teamPower->text(std::to_string(company.battleForce));
        guildname->text(company.groupName.empty() ? getLang("noguild") : company.groupName);
        team_->showInOrder(company.secrs);
    }

private:
    // setData uses the team without a check, so it is made here, while the panel is being set up.
    void configUI() override { team_ = make<Team>(*teamGroup, "base_defencer"); }

    Ref<Team> team_;
};

void TipsArenaCharView::setData(const CompanyInfoData& company) { panel().setData(company); }
