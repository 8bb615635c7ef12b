#include "features/tower/SkyscraperStageInfoView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "features/pve/PveController.h"
#include "features/tower/TowerEnemyData.h"
#include "features/tower/TowerMessage.h"
#include "layouts/skyscraper_stageInfo.h"
#include "widgets/Team.h"

DEFINE_SCREEN(skyscraperStageInfoView, SkyscraperStageInfoView)

class SkyscraperStageInfoPanel : public DialogPanel<SkyscraperStageInfoBasePanel> {
public:
    void setData(int32_t stageId, const TowerEnemyData& company)
    {
        const PveController& pve = Controller::pve();
        const bool isWon = pve.isReward == TowerConst::CHEST_WAITS || pve.isReward == TowerConst::CHEST_CLAIMED;
        btnChallenge->visible(pve.stageCur <= stageId && !isWon);
        wonText->visible(!btnChallenge->visible());
        head_->setData(company);
        companyName->text(company.name);
        companyLevel->text(URLConst::getLevStr(company.level));
        guildname->text(company.groupName);
        stageNum->text(std::to_string(int64_t(pve.stageCur) - TowerConst::FLOOR_ID_BASE) + "/" + std::to_string(pve.stateMax));

        team_->showInOrder(company.enemys);
        for (size_t slot = 0; slot < std::min(company.enemys.size(), team_->heads.size()); ++slot)
            showWounds(*team_->heads[slot], company.enemys[slot]);
    }

private:
    void configUI() override
    {
        head_ = make<SecretaryHeadProxy>(faceGroup);
        team_ = make<Team>(*teamGroup, "base_defencer");
        btnChallenge->onClick = [] { TowerCGMessage::CG_TOWER_DEPLOY(); };
    }

    static void showWounds(SecretaryHeadProxy& head, const PveCharterInfoData& enemy)
    {
        const engine::ColorMatrix grey = engine::ColorMatrix::grey();
        const auto parts = make<BcCharSelectSkyBaseProxy>(head.targetGroup);
        parts->enemyHPbar->num(double(enemy.hpCur) / enemy.hpMax);
        parts->charState->visible(enemy.hpCur <= 0);
        parts->faceImage->filter(enemy.hpCur <= 0 ? &grey : nullptr);
    }

    Ref<SecretaryHeadProxy> head_;
    Ref<Team> team_;
};

void SkyscraperStageInfoView::toggle(int32_t stageId)
{
    if (isOpen()) return;
    stageId_ = stageId;
    PanelView::show();
}

void SkyscraperStageInfoView::request()
{
    hear(NotificationConst::NOTIFY_OPEN_SKY_SCRAPERSTAGE_INFO_PANEL, {this, &SkyscraperStageInfoView::showEnemy});
    TowerCGMessage::CG_TOWER_ENEMY(stageId_);
}

void SkyscraperStageInfoView::showEnemy(const Notification& note)
{
    panel().setData(stageId_, note.args[0].as<TowerEnemyData>());
    open();
}
